#include "engine/render/flat_sprite.h"

namespace Engine {

const Mesh* FlatSprite::MeshFor(const View&) {
    if (!Image || !Image->Source) return nullptr;

    const Ref<Material>& material = OwnMaterial();
    if (material && material->MainTexture() != Image->Source) material->SetMainTexture(Image->Source);
    const Picture& source = *Image->Source;
    const Vector2 whole{float(source.Width), float(source.Height)};
    const Vector2 size = Image->OwnSize();
    _mesh.Clear();
    AddPatch(_mesh, {-size.X / 2, -size.Y / 2, 0}, {size.X, 0, 0}, {0, size.Y, 0}, 0,
             {{Image->Area.Min.X / whole.X, Image->Area.Min.Y / whole.Y},
              {Image->Area.Max.X / whole.X, Image->Area.Max.Y / whole.Y}},
             PackColor(Tint));
    return &_mesh;
}

}    // namespace Engine
