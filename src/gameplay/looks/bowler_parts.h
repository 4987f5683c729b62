#pragma once

#include "engine/math/color.h"
#include "engine/render/mesh.h"

namespace Engine {
class Picture;
}

/// What the bowlers' figures are made of; for bowler_*.cpp only.
namespace BowlerFigures {

enum Joint {
    Hips,
    Spine,
    Head,
    LeftArm,
    LeftElbow,
    RightArm,
    RightElbow,
    LeftLeg,
    LeftKnee,
    RightLeg,
    RightKnee,
    JointCount
};

struct JointPlace {
    const char* Name;
    int Parent;
    Vector3 Place;
};
inline constexpr JointPlace Joints[] = {
    {"Hips", -1, {0, 0.71f, 0}},
    {"Spine", Hips, {0, 0.05f, 0}},
    {"Head", Spine, {0, 0.357f, 0}},
    {"LeftArm", Spine, {-0.156f, 0.278f, 0}},
    {"LeftElbow", LeftArm, {0, -0.2f, 0}},
    {"RightArm", Spine, {0.156f, 0.278f, 0}},
    {"RightElbow", RightArm, {0, -0.2f, 0}},
    {"LeftLeg", Hips, {-0.074f, -0.01f, 0}},
    {"LeftKnee", LeftLeg, {0, -0.33f, 0}},
    {"RightLeg", Hips, {0.074f, -0.01f, 0}},
    {"RightKnee", RightLeg, {0, -0.33f, 0}},
};

enum class HairCut { Quiff, Long, Cap };

struct Look {
    const char* Id;
    const char* Name;    // on the shirt, in capitals
    HairCut Cut;
    Color Skin, Hair, Eyes;
    Color Shirt, Trim;    // trim: collar, cuffs, stripes
    Color Trousers, Shoes, Toes;
};

constexpr Color Darker(Color color, float light) { return color * Color{light, light, light, 1}; }

/// The piece that hangs on the joint, about the joint's place.
void MakePiece(Joint joint, const Look& look, Mesh& mesh);

// Pictures that run once around the piece; the front lies in the middle.
constexpr float HeadPaintHigh = 0.42f;                             // metres from the joint upwards
constexpr float ShirtPaintLow = -0.12f, ShirtPaintHigh = 0.38f;    // about the joint
constexpr float PaintRadius = 0.16f;
Ref<Engine::Picture> PaintFace(const Look& look, bool isGlad);
Ref<Engine::Picture> PaintShirt(const Look& look);

}    // namespace BowlerFigures
