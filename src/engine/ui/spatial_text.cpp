#include "engine/ui/spatial_text.h"

#include <algorithm>
#include <utility>

#include "engine/ui/font.h"
#include "engine/ui/rich_text.h"

namespace Engine {

void SpatialText::SetText(std::string text) {
    _text = std::move(text);
    _isLaid = false;
}

const Mesh* SpatialText::MeshFor(const View&) {
    if (!std::exchange(_isLaid, true)) LayLetters();
    return _mesh.Vertices.empty() ? nullptr : &_mesh;
}

/// Letters lie on a few shared pictures; each picture has its material.
void SpatialText::LayLetters() {
    constexpr float DrawnSize = 64;    // pixels
    _mesh.Clear();
    Materials.clear();
    std::vector<Ref<Picture>> pictures;

    TextStyle style;
    style.Size = DrawnSize;
    const TextLayout layout = LayOutText(_text, style, 0);
    const float metres = LetterSize / DrawnSize;
    for (const PlacedLetter& letter : layout.Letters) {
        const Glyph& glyph = letter.Face->Draw(letter.Shape, letter.Size);
        if (!glyph.Source) continue;

        std::size_t part = std::ranges::find(pictures, glyph.Source) - pictures.begin();
        if (part == pictures.size()) {
            pictures.push_back(glyph.Source);
            Materials.push_back(Make<Material>("Unlit"));
            Materials.back()->SetMainTexture(glyph.Source);
        }
        const Vector2 size = glyph.Area.Size() * metres;
        const Vector2 middle{layout.Size.X / 2, -layout.Size.Y / 2};
        const Vector2 corner = (letter.Pen + glyph.Offset - middle) * metres - Vector2{0, size.Y};
        const Vector2 pixels{1.0f / glyph.Source->Width, 1.0f / glyph.Source->Height};
        AddPatch(_mesh, {corner.X, corner.Y, 0}, {size.X, 0, 0}, {0, size.Y, 0}, int(part),
                 {glyph.Area.Min * pixels, glyph.Area.Max * pixels}, PackColor(Tint));
    }
}

}    // namespace Engine
