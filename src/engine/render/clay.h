#pragma once

#include <functional>
#include <vector>

#include "engine/math/quaternion.h"
#include "engine/render/mesh.h"

namespace Engine {

/// Something kneaded from round lumps that flow into each other where they touch. Later cuts take away
/// from earlier lumps.
class Clay {
public:
    /// How far from each other lumps begin to flow together, in metres.
    explicit Clay(float blend = 0.02f) : _blend(blend) {}

    Clay& Egg(Vector3 center, Vector3 half, Vector3 angles = {});
    Clay& Roll(Vector3 from, float fromRadius, Vector3 to, float toRadius);    // round at both ends
    Clay& CutEgg(Vector3 center, Vector3 half, Vector3 angles = {});
    /// Takes away what lies on the side that the normal points to.
    Clay& CutFlat(Vector3 on, Vector3 normal);

    /// Roughly how far the point is from the surface; below 0 inside.
    float Distance(Vector3 at) const;

    struct Look {
        float Cell = 0.012f;    // size of the mesh's squares, in metres
        Color Tint = Color::White();
        std::vector<const Clay*> Beside;    // they cast soft shadows on it; what lies inside them is left out
        /// Where a place lies on the picture. Its left and right edge may meet on the surface.
        std::function<Vector2(Vector3 place)> UvOf;
    };
    void AddTo(Mesh& mesh, const Look& look) const;

private:
    class Mesher;
    enum class Kind { Egg, Roll, Flat };
    struct Lump {
        Kind Form;
        bool IsCut;
        Vector3 Center, Half;    // of a roll: its ends; of a flat cut: a point and the normal
        Quaternion Back;         // from the clay to the egg
        float Radius, EndRadius;
        float Distance(Vector3 at) const;
    };

    Vector3 NormalAt(Vector3 at) const;
    float LightAt(Vector3 at, Vector3 normal, const Look& look) const;

    float _blend;
    std::vector<Lump> _lumps;
};

}    // namespace Engine
