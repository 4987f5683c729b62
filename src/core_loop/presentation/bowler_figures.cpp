#include <array>
#include <cmath>

#include "core_loop/presentation/bowler_figures.h"
#include "core_loop/presentation/unit_animator.h"
#include "engine/render/soft_shadow.h"
#include "engine/scene/catalogue.h"

using namespace Engine;

/// The bowlers: figures put together from round pieces, with joints that clips turn. They look towards the
/// pins and stand on their origin, 1.6 m high.
namespace BowlerFigures {

namespace {

// ------------------------------------------------------------------ how they look

struct Look {
    const char* Name;
    Color Skin, Hair, Shirt, Trousers, Shoes;
    bool HasLongHair, HasCap;
};
const Look Looks[] = {
    {"character_1", Color::FromHex(0xf3bd94), Color::FromHex(0x5a3018), Color::FromHex(0xe23b3b),
     Color::FromHex(0x33456e), Color::FromHex(0xf4f0e4), false, false},
    {"character_2", Color::FromHex(0xffd3ae), Color::FromHex(0x8a2f1c), Color::FromHex(0x6a52e0),
     Color::FromHex(0x2a2f55), Color::FromHex(0xffc12e), true, false},
    {"character_3", Color::FromHex(0xa9714b), Color::FromHex(0x22305c), Color::FromHex(0x2fbf63),
     Color::FromHex(0x4b4f5e), Color::FromHex(0xe8e8f0), false, true},
};

/// Adds pieces to one mesh, each in its own colour.
class Sculptor {
public:
    explicit Sculptor(Mesh& mesh) : _mesh(mesh) {}

    /// A limb from a joint at the origin downwards, round at both ends.
    void Limb(float length, float upper, float lower, Color color) {
        std::vector<Vector2> outline;
        for (int i = 0; i <= 5; ++i) {
            const float angle = float(M_PI) / 2 * i / 5;
            outline.push_back({i == 0 ? 0 : lower * std::sin(angle), -length - lower * std::cos(angle)});
        }
        for (int i = 0; i <= 5; ++i) {
            const float angle = float(M_PI) / 2 * i / 5;
            outline.push_back({i == 5 ? 0 : upper * std::cos(angle), upper * std::sin(angle)});
        }
        Turned(outline, color);
    }
    void Turned(const std::vector<Vector2>& outline, Color color, Vector3 stretch = Vector3::One()) {
        const std::size_t first = _mesh.Vertices.size();
        AddTurned(_mesh, outline, 18);
        Finish(first, color, {}, stretch);
    }
    void Ball(Vector3 center, Vector3 half, Color color) {
        const std::size_t first = _mesh.Vertices.size();
        AddBall(_mesh, {}, 1, 18);
        Finish(first, color, center, half);
    }

private:
    void Finish(std::size_t first, Color color, Vector3 center, Vector3 scale) {
        for (std::size_t i = first; i < _mesh.Vertices.size(); ++i) {
            MeshVertex& vertex = _mesh.Vertices[i];
            vertex.Position = vertex.Position * scale + center;
            vertex.Normal =
                Vector3{vertex.Normal.X / scale.X, vertex.Normal.Y / scale.Y, vertex.Normal.Z / scale.Z}.Normalized();
            vertex.Color = PackColor(color);
        }
    }

    Mesh& _mesh;
};

void MakeHead(Sculptor to, const Look& look) {
    const Color dark = Color::FromHex(0x2a1d1a), lips = look.Skin * Color{0.78f, 0.5f, 0.45f, 1};
    to.Limb(0.1f, 0.05f, 0.05f, look.Skin * Color{0.9f, 0.87f, 0.85f, 1});
    to.Ball({0, 0.15f, 0}, {0.135f, 0.155f, 0.14f}, look.Skin);
    to.Ball({0, 0.135f, 0.14f}, {0.018f, 0.02f, 0.022f}, look.Skin);
    for (int i = -3; i <= 3; ++i)    // a smile
        to.Ball({i * 0.012f, 0.068f + i * i * 0.0022f, 0.124f - i * i * 0.0012f}, {0.009f, 0.006f, 0.008f}, lips);
    for (const float side : {-1.0f, 1.0f}) {
        to.Ball({side * 0.05f, 0.17f, 0.122f}, {0.017f, 0.024f, 0.014f}, dark);
        to.Ball({side * 0.055f, 0.212f, 0.122f}, {0.025f, 0.006f, 0.01f}, look.Hair);
        to.Ball({side * 0.135f, 0.14f, 0}, {0.018f, 0.03f, 0.02f}, look.Skin);
    }
    to.Ball({0, 0.2f, -0.022f}, {0.146f, 0.13f, 0.145f}, look.Hair);
    if (look.HasLongHair) to.Ball({0, 0.07f, -0.075f}, {0.14f, 0.17f, 0.085f}, look.Hair);
    if (look.HasCap) to.Ball({0, 0.235f, 0.13f}, {0.11f, 0.012f, 0.09f}, look.Hair);
}

// ------------------------------------------------------------------ joints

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
constexpr JointPlace Joints[] = {
    {"Hips", -1, {0, 0.82f, 0}},
    {"Spine", Hips, {0, 0.06f, 0}},
    {"Head", Spine, {0, 0.47f, 0}},
    {"LeftArm", Spine, {-0.19f, 0.36f, 0}},
    {"LeftElbow", LeftArm, {0, -0.25f, 0}},
    {"RightArm", Spine, {0.19f, 0.36f, 0}},
    {"RightElbow", RightArm, {0, -0.25f, 0}},
    {"LeftLeg", Hips, {-0.09f, 0, 0}},
    {"LeftKnee", LeftLeg, {0, -0.39f, 0}},
    {"RightLeg", Hips, {0.09f, 0, 0}},
    {"RightKnee", RightLeg, {0, -0.39f, 0}},
};

void MakePiece(Joint joint, Sculptor to, const Look& look) {
    switch (joint) {
        case Hips:
            to.Ball({0, 0.0f, 0}, {0.165f, 0.12f, 0.115f}, look.Trousers);
            break;
        case Spine:
            to.Turned({{0, -0.02f},
                       {0.12f, 0},
                       {0.15f, 0.06f},
                       {0.165f, 0.2f},
                       {0.175f, 0.32f},
                       {0.13f, 0.41f},
                       {0.05f, 0.44f},
                       {0, 0.44f}},
                      look.Shirt, {1, 1, 0.7f});
            break;
        case Head:
            MakeHead(to, look);
            break;
        case LeftArm:
        case RightArm:
            to.Limb(0.24f, 0.066f, 0.05f, look.Shirt);
            break;
        case LeftElbow:
        case RightElbow:
            to.Limb(0.2f, 0.043f, 0.034f, look.Skin);
            to.Ball({0, -0.245f, 0}, {0.04f, 0.055f, 0.045f}, look.Skin);
            break;
        case LeftLeg:
        case RightLeg:
            to.Limb(0.38f, 0.088f, 0.066f, look.Trousers);
            break;
        case LeftKnee:
        case RightKnee:
            to.Limb(0.34f, 0.064f, 0.048f, look.Trousers);
            to.Ball({0, -0.385f, 0.045f}, {0.056f, 0.045f, 0.115f}, look.Shoes);
            break;
        default:
            break;
    }
}

// ------------------------------------------------------------------ how they move

/// Angles of the joints, and how far the hips are moved. Pitch forwards is positive for spine and head,
/// backwards for arms and legs.
struct Pose {
    std::array<Vector3, JointCount> Angles{};
    Vector3 Shift;
};
struct Key {
    float Share;
    Pose At;
};
using Keys = std::vector<Key>;

Pose Mixed(const Pose& a, const Pose& b, float share) {
    Pose pose;
    for (int i = 0; i < JointCount; ++i) pose.Angles[i] = Lerp(a.Angles[i], b.Angles[i], share);
    pose.Shift = Lerp(a.Shift, b.Shift, share);
    return pose;
}

Pose At(const Keys& keys, float share) {
    for (std::size_t i = 1; i < keys.size(); ++i) {
        if (share > keys[i].Share) continue;
        const float part = Clamp01((share - keys[i - 1].Share) / (keys[i].Share - keys[i - 1].Share));
        return Mixed(keys[i - 1].At, keys[i].At, part * part * (3 - 2 * part));
    }
    return keys.back().At;
}

void Show(SceneObject& figure, const Pose& pose) {
    std::array<SceneObject*, JointCount> objects{};
    for (int i = 0; i < JointCount; ++i) {
        SceneObject& parent = Joints[i].Parent < 0 ? *figure.FindChild("Scaled") : *objects[Joints[i].Parent];
        objects[i] = parent.FindChild(Joints[i].Name).Get();
        objects[i]->SetLocalAngles(pose.Angles[i]);
    }
    objects[Hips]->SetLocalPosition(Joints[Hips].Place + pose.Shift);
}

Pose Standing() {
    Pose pose;
    pose.Angles[LeftArm] = {4, 0, -9};
    pose.Angles[RightArm] = {4, 0, 9};
    pose.Angles[LeftElbow] = pose.Angles[RightElbow] = {-14, 0, 0};
    return pose;
}
Pose With(Pose pose, std::initializer_list<std::pair<Joint, Vector3>> changes, Vector3 shift = {}) {
    for (const auto& [joint, angles] : changes) pose.Angles[joint] = angles;
    pose.Shift = shift;
    return pose;
}

/// From the ball before the chest over the swing back to the slide, the release and the arm that follows.
Keys ThrowKeys() {
    const Pose ready =
        With(Standing(),
             {{RightArm, {-18, 0, 0}}, {RightElbow, {-82, 0, -8}}, {LeftArm, {-18, 0, 0}}, {LeftElbow, {-78, 0, 12}}});
    const Pose swing = With(Standing(),
                            {{Spine, {26, 8, 0}},
                             {Head, {-18, -6, 0}},
                             {RightArm, {72, 0, 4}},
                             {RightElbow, {0, 0, 0}},
                             {LeftArm, {-20, 0, -62}},
                             {LeftLeg, {-26, 0, 0}},
                             {LeftKnee, {34, 0, 0}},
                             {RightLeg, {20, 0, 0}},
                             {RightKnee, {24, 0, 0}}},
                            {0, -0.07f, 0});
    const Pose slide = With(Standing(),
                            {{Hips, {0, 0, 0}},
                             {Spine, {44, 0, 0}},
                             {Head, {-32, 0, 0}},
                             {RightArm, {-6, 0, 2}},
                             {RightElbow, {0, 0, 0}},
                             {LeftArm, {10, 0, -74}},
                             {LeftLeg, {-52, 0, 0}},
                             {LeftKnee, {74, 0, 0}},
                             {RightLeg, {44, 0, -16}},
                             {RightKnee, {16, 0, 0}}},
                            {0, -0.2f, 0.1f});
    Pose end = slide;
    end.Angles[RightArm] = {-118, 0, 0};
    end.Angles[RightElbow] = {-38, 0, 0};
    end.Angles[Spine] = {30, -6, 0};
    return {{0, ready}, {0.3f, ready}, {0.6f, swing}, {0.78f, slide}, {1, end}};
}

Keys GladKeys() {
    const Pose crouch = With(Standing(),
                             {{Spine, {14, 0, 0}},
                              {LeftArm, {30, 0, -20}},
                              {RightArm, {30, 0, 20}},
                              {LeftLeg, {-38, 0, 0}},
                              {LeftKnee, {66, 0, 0}},
                              {RightLeg, {-38, 0, 0}},
                              {RightKnee, {66, 0, 0}}},
                             {0, -0.12f, 0});
    const Pose jump = With(Standing(),
                           {{Spine, {-8, 0, 0}},
                            {Head, {-12, 0, 0}},
                            {LeftArm, {-168, 0, -18}},
                            {RightArm, {-168, 0, 18}},
                            {LeftElbow, {-8, 0, 0}},
                            {RightElbow, {-8, 0, 0}},
                            {LeftLeg, {12, 0, -10}},
                            {RightLeg, {12, 0, 10}},
                            {LeftKnee, {20, 0, 0}},
                            {RightKnee, {20, 0, 0}}},
                           {0, 0.26f, 0});
    Pose cheer = jump;
    cheer.Shift = {};
    cheer.Angles[LeftLeg] = cheer.Angles[RightLeg] = cheer.Angles[LeftKnee] = cheer.Angles[RightKnee] = {};
    const Pose fist =
        With(Standing(),
             {{Spine, {6, 12, 0}}, {RightArm, {-70, 0, 10}}, {RightElbow, {-96, 0, 0}}, {LeftArm, {10, 0, -16}}});
    return {{0, Standing()}, {0.1f, crouch}, {0.2f, jump},   {0.3f, cheer}, {0.38f, crouch}, {0.48f, jump},
            {0.58f, cheer},  {0.7f, fist},   {0.78f, cheer}, {0.86f, fist}, {1, Standing()}};
}

Keys SadKeys() {
    const Pose slump =
        With(Standing(), {{Spine, {20, 0, 0}}, {Head, {30, 0, 0}}, {LeftArm, {-16, 0, -3}}, {RightArm, {-16, 0, 3}}},
             {0, -0.02f, 0});
    Pose left = slump, right = slump;
    left.Angles[Head] = {26, -22, 0};
    right.Angles[Head] = {26, 22, 0};
    const Pose hand = With(slump, {{RightArm, {-78, 0, -14}}, {RightElbow, {-118, 0, 0}}, {Head, {34, 0, 0}}});
    return {{0, Standing()}, {0.15f, slump}, {0.27f, left}, {0.4f, right},
            {0.52f, left},   {0.65f, hand},  {0.88f, hand}, {1, slump}};
}

Keys WaveKeys() {
    const Pose out = With(Standing(), {{Head, {-4, 0, 6}}, {RightArm, {0, 0, 128}}, {RightElbow, {0, 0, 22}}});
    Pose in = out;
    in.Angles[RightElbow] = {0, 0, 62};
    return {{0, Standing()}, {0.2f, out},  {0.32f, in}, {0.44f, out},
            {0.56f, in},     {0.68f, out}, {0.8f, in},  {1, Standing()}};
}

Keys LookAroundKeys() {
    const Pose left = With(Standing(), {{Spine, {0, -14, 0}}, {Head, {0, -34, 0}}}),
               right = With(Standing(), {{Spine, {0, 14, 0}}, {Head, {0, 34, 0}}});
    const Pose stretch = With(
        Standing(), {{Spine, {-10, 0, 0}}, {Head, {-14, 0, 0}}, {LeftArm, {-172, 0, -8}}, {RightArm, {-172, 0, 8}}});
    return {{0, Standing()}, {0.18f, left},   {0.32f, left},  {0.5f, right},
            {0.62f, right},  {0.8f, stretch}, {1, Standing()}};
}

Keys BreathKeys() {
    const Pose full =
        With(Standing(), {{Spine, {-3, 0, 0}}, {Head, {2, 0, 0}}, {LeftArm, {3, 0, -12}}, {RightArm, {3, 0, 12}}},
             {0, 0.006f, 0});
    return {{0, Standing()}, {0.5f, full}, {1, Standing()}};
}

AnimatorState State(const char* name, float seconds, Keys keys) {
    return {
        .Name = name,
        .Seconds = seconds,
        .Clip = Make<AnimationClip>(name, seconds, [keys = std::move(keys), seconds](SceneObject& figure, float time) {
            Show(figure, At(keys, time / seconds));
        })};
}

// ------------------------------------------------------------------ put together

void Build(const Look& look, SceneObject& root) {
    static const Ref<Material> material = [] {
        auto made = Make<Material>("Bowling/Pin");
        made->SetFloat("_Glossiness", 0.1f);
        made->SetFloat("_AmbientPower", 1.6f);    // clothes take more light than lacquer
        made->SetFloat("_FresnelExp", 4);
        made->SetFloat("_ReflectionPower", 0.4f);
        return made;
    }();
    const Ref<SceneObject> scaled = root.AddChild("Scaled");
    std::array<Ref<SceneObject>, JointCount> objects;
    for (int i = 0; i < JointCount; ++i) {
        SceneObject& parent = Joints[i].Parent < 0 ? *scaled : *objects[Joints[i].Parent];
        objects[i] = parent.AddChild(Joints[i].Name);
        objects[i]->SetLocalPosition(Joints[i].Place);
        // What is to be seen hangs on an object of its own: the game hides body and head, not the hand.
        objects[i]->AddChild("Look")->Add<Model>([&](Model& model) {
            model.Shape =
                Make<Mesh>(Joints[i].Name, [i, &look](Mesh& mesh) { MakePiece(Joint(i), Sculptor(mesh), look); });
            model.Materials = {material};
        });
    }
    const Ref<SceneObject> hand = objects[RightElbow]->AddChild("BallHolder");
    hand->SetLocalPosition({0, -0.27f, 0.02f});
    hand->SetLocalAngles({90, 0, 0});    // the ball hangs below it

    root.Add<SoftShadow>([](SoftShadow& shadow) {
        shadow.Radius = 0.2f;
        shadow.Height = 0.01f;
    });
    const auto animator = root.Add<Animator>([](Animator& made) { made.SetTable(MatchTable()); });
    root.Add<Game::CharacterRoot>([&](Game::CharacterRoot& figure) {
        figure.Animator = animator;
        figure.ScaledRoot = scaled;
        figure.BallHolderTransform = hand;
        figure.BodyVisual = objects[Spine]->FindChild("Look");
        figure.HeadVisual = objects[Head]->FindChild("Look");
    });
}

const struct RegisterFigures {
    RegisterFigures() {
        for (const Look& look : Looks)
            RegisterTemplate(PathOf(look.Name), [&look](SceneObject& root) { Build(look, root); });
    }
} Registered;

}    // namespace

std::string PathOf(std::string_view character) {
    return "Assets/AssetBundles/Characters/" + std::string(character) + ".prefab";
}

const Ref<AnimatorTable>& MatchTable() {
    static const Ref<AnimatorTable> table = [] {
        const auto made = Make<AnimatorTable>(std::vector<AnimatorState>{
            State("Aim", 1, ThrowKeys()), State("Happy", 4, GladKeys()), State("Sad", 4, SadKeys())});
        made->OnTrigger("Aim", "Aim").OnTrigger("Happy", "Happy").OnTrigger("Sad", "Sad").AtEnd("Happy", "Happy");
        return made;
    }();
    return table;
}

const Ref<AnimatorTable>& MenuTable() {
    static const Ref<AnimatorTable> table = [] {
        const auto made = Make<AnimatorTable>(std::vector<AnimatorState>{
            State("Idle", 3.2f, BreathKeys()), State("Call", 2.6f, WaveKeys()), State("Idle 2", 4, LookAroundKeys())});
        made->OnTrigger("Call", "Call")
            .OnTrigger("Idle 2", "Idle 2")
            .AtEnd("Idle", "Idle")
            .AtEnd("Call", "Idle")
            .AtEnd("Idle 2", "Idle");
        return made;
    }();
    return table;
}

}    // namespace BowlerFigures
