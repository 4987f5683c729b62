#pragma once

#include <unordered_map>

#include "engine/render/drawn.h"

namespace Engine {

/// Beside a camera that keeps a picture of its still layers: has it drawn anew as soon as something in them, or the
/// camera, has moved so far that it shows.
class StillWatch : public Component {
public:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    struct Sight {
        Vector3 Place, Side, Top;    // the last two are points on it, which tell how it is turned and how large it is
        const Mesh* Shape = nullptr;
        std::uint32_t ShapeVersion = 0, LookVersion = 0;
    };
    void Look();
    static Sight SightOf(Drawn& drawn, const View& view);

    std::unordered_map<const Drawn*, Sight> _seen;
    View _view;
    float _fieldOfView = 0;
};

}    // namespace Engine
