#include "engine/render/graphics.h"

#include <stdexcept>

#include "engine/render/screen.h"

namespace Engine {

namespace {
Ref<Graphics>& CurrentGraphics() {
    static Ref<Graphics> current = Make<Graphics>();
    return current;
}
void Fill(Picture& picture, std::uint32_t color) {
    picture.Pixels.assign(std::size_t(picture.Width) * picture.Height, color);
    ++picture.Version;
}
}    // namespace

Graphics& Graphics::Current() { return *CurrentGraphics(); }
void Graphics::SetCurrent(Ref<Graphics> graphics) {
    CurrentGraphics() = graphics ? std::move(graphics) : Make<Graphics>();
}

void Graphics::Render(Camera& camera, RenderTexture& target) {
    if (camera.Clears == Camera::Clearing::Color) Fill(target, PackColor(camera.Background));
}

void Graphics::Copy(Picture& source, RenderTexture* target, const Ref<Material>&) {
    if (!target) return;
    const auto& pixels = source.NeedPixels();
    Fill(*target, pixels.empty() ? PackColor(Color::Clear()) : pixels.front());
}

void Graphics::Read(RenderTexture& source, Picture& pixels) {
    if (source.Width != pixels.Width || source.Height != pixels.Height)
        throw std::logic_error("a picture of another size cannot take the pixels");
    pixels.Pixels = source.Pixels;
    pixels.Pixels.resize(std::size_t(pixels.Width) * pixels.Height);
    ++pixels.Version;
}

Ref<Picture> Graphics::CaptureScreen() {
    auto picture = Make<Picture>("screen", Screen::Width(), Screen::Height());
    const Camera* camera = Camera::Main();
    Fill(*picture, PackColor(camera ? camera->Background : Color::Black()));
    return picture;
}

}    // namespace Engine
