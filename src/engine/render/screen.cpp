#include "engine/render/screen.h"

namespace Engine::Screen {

namespace {
int width = 540, height = 960, verticalSync = 1;
}

int Width() { return width; }
int Height() { return height; }
void SetSize(int newWidth, int newHeight) {
    width = newWidth;
    height = newHeight;
}
int VerticalSync() { return verticalSync; }
void SetVerticalSync(int refreshes) { verticalSync = refreshes; }

}    // namespace Engine::Screen
