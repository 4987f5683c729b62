#include "engine/render/drawn.h"

#include "engine/scene/runtime.h"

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

DrawnThings& DrawnThings::Current() { return Runtime::Current().Part<DrawnThings>(); }

void Drawn::OnActivated() { DrawnThings::Current().Things.push_back(this); }
void Drawn::OnDeactivated() { std::erase(DrawnThings::Current().Things, this); }

}    // namespace Engine
