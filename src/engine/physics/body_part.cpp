/*
 * Turns the descriptions of a body's parts into collision shapes of the physics library, and
 * scales such descriptions. Each kind of shape goes through a visitor: Maker builds the library's
 * shape, Scaler returns a description of another size. ShapeSet owns what Maker has built and
 * offers it as one shape, laid out about the centre of mass, because the library takes a body's
 * origin for that centre.
 */
#include "engine/physics/body_part.h"

#include <algorithm>
#include <numbers>

#include "engine/physics/bullet.h"

namespace Engine {
namespace {

/// The library keeps this gap between bodies. With more, standing pins float and fall; with none they
/// never come to rest.
constexpr float Margin = 0.001f;

struct Maker {
    using Piece = std::unique_ptr<btCollisionShape>;

    Piece operator()(const BallShape& ball) const { return std::make_unique<btSphereShape>(ball.Radius); }
    Piece operator()(const BoxShape& box) const {
        // The library wants half the size: a box of size 1 gets 0.5 to each side.
        auto made = std::make_unique<btBoxShape>(ToBullet(box.Size * 0.5f));
        made->setMargin(Margin);
        return made;
    }
    Piece operator()(const PostShape& post) const {
        // Reach is half the diagonal: 0.5 gives a side of 0.707. TurnOf then brings the edges onto
        // the axes.
        const float side = post.Reach * std::numbers::sqrt2_v<float>;
        return (*this)(BoxShape{{side, post.Height, side}});
    }
    Piece operator()(const TurnedShape& turned) const {
        std::vector<btVector3> centers;
        std::vector<btScalar> radii;
        for (const auto& ring : turned.Rings) {
            centers.emplace_back(0, ring.Height, 0);
            radii.push_back(ring.Radius);
        }
        auto made =
            std::make_unique<btMultiSphereShape>(centers.data(), radii.data(), static_cast<int>(centers.size()));
        made->setMargin(Margin);
        return made;
    }
};

btQuaternion TurnOf(const SolidShape& shape) {
    const float degrees = std::holds_alternative<PostShape>(shape) ? 45 : 0;
    return ToBullet(Quaternion::AngleAxis(degrees, Vector3::Up()));
}

struct Scaler {
    Vector3 Scale;

    float Across() const { return std::max(Scale.X, Scale.Z); }    // round things stay round

    // The largest of the three counts: scaled by (2, 1, 3), a radius of 0.5 becomes 1.5.
    SolidShape operator()(BallShape ball) const { return BallShape{ball.Radius * std::max(Across(), Scale.Y)}; }
    SolidShape operator()(BoxShape box) const { return BoxShape{box.Size * Scale}; }
    SolidShape operator()(PostShape post) const { return PostShape{post.Reach * Across(), post.Height * Scale.Y}; }
    SolidShape operator()(TurnedShape turned) const {
        for (auto& ring : turned.Rings) ring = {ring.Height * Scale.Y, ring.Radius * Across()};
        return turned;
    }
};

}    // namespace

BodyPart Scaled(const BodyPart& part, Vector3 scale) {
    return {std::visit(Scaler{scale}, part.Shape), part.Center * scale, part.Material};
}

ShapeSet::ShapeSet(const std::vector<BodyPart>& parts, Vector3 centerOfMass) {
    for (const BodyPart& part : parts) _pieces.push_back(std::visit(Maker{}, part.Shape));
    // A lone piece in the right place needs no compound around it. A post does, since its turn is
    // held by its place as a child.
    if (parts.size() == 1 && parts[0].Center == centerOfMass && !std::holds_alternative<PostShape>(parts[0].Shape)) {
        _whole = _pieces[0].get();
        return;
    }

    _compound = std::make_unique<btCompoundShape>(true, static_cast<int>(parts.size()));
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const btTransform place(TurnOf(parts[i].Shape), ToBullet(parts[i].Center - centerOfMass));
        // The compound keeps a bare pointer; the shape itself stays in _pieces.
        _compound->addChildShape(place, _pieces[i].get());
    }
    _whole = _compound.get();
}

}    // namespace Engine
