#include "engine/render/drawn.h"

#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"

namespace Engine {

const Ref<Material>& Drawn::SharedMaterial() const {
    static const Ref<Material> none;
    return Materials.empty() ? none : Materials.front();
}

const Ref<Material>& Drawn::OwnMaterial() {
    if (!Materials.empty() && Materials.front() && !_hasOwnMaterial) {
        Materials.front() = Make<Material>(*Materials.front());
        _hasOwnMaterial = true;
    }
    return SharedMaterial();
}

const Mesh* Model::MeshFor(const View& view) {
    constexpr float Far = 10;
    const Ref<Mesh>& seen = FarShape && (view.Position - Host().Position()).Length() > Far ? FarShape : Shape;
    return seen ? &seen->Need() : nullptr;
}

DrawnThings& DrawnThings::Current() { return Runtime::Current().Part<DrawnThings>(); }

void Drawn::OnActivated() { DrawnThings::Current().Things.push_back(this); }
void Drawn::OnDeactivated() { std::erase(DrawnThings::Current().Things, this); }

}    // namespace Engine
