#include <algorithm>
#include <array>
#include <cmath>
#include <map>

#include "engine/render/soft_shadow.h"
#include "engine/scene/catalogue.h"
#include "gameplay/looks/bowler_figures.h"
#include "gameplay/looks/bowler_parts.h"
#include "gameplay/looks/unit_animator.h"

using namespace Engine;

/// The bowlers: figures put together from kneaded pieces, with joints that clips turn. They look towards the
/// pins and stand on their origin, 1.55 m high.
namespace BowlerFigures {

namespace {

// What they are called and wear goes with their items.
const Look Looks[] = {
    {"character_1", "ROBIN", HairCut::Quiff, Color::FromHex(0xf6c29b), Color::FromHex(0x6b3a1e),
     Color::FromHex(0x4a8a5c), Color::FromHex(0xe23b3b), Color::FromHex(0xfff0d0), Color::FromHex(0x3a4f82),
     Color::FromHex(0x2f6fd0), Color::FromHex(0xe8483c)},
    {"character_2", "MAX", HairCut::Long, Color::FromHex(0xffd6b4), Color::FromHex(0xb5401f), Color::FromHex(0x3f86c8),
     Color::FromHex(0x6a52e0), Color::FromHex(0xffcf4a), Color::FromHex(0x2d3464), Color::FromHex(0xffc12e),
     Color::FromHex(0xf4f0e4)},
    {"character_3", "LOU", HairCut::Cap, Color::FromHex(0xa9714b), Color::FromHex(0x2c2430), Color::FromHex(0x8a5a2c),
     Color::FromHex(0x2fbf63), Color::FromHex(0xf4f6ee), Color::FromHex(0x4b4f66), Color::FromHex(0xe8e8f0),
     Color::FromHex(0x2fbf63)},
};

// ------------------------------------------------------------------ how they move

/// Everything below the head: limbs hang on their joints, and come and go with this object.
class Body : public Component {
public:
    std::vector<Handle<Model>> Pieces;

    void OnActivated() override { Show(true); }
    void OnDeactivated() override { Show(false); }

private:
    void Show(bool isShown) {
        for (const Handle<Model>& piece : Pieces)
            if (piece) piece->SetEnabled(isShown);
    }
};

/// On the head: its two faces.
class Face : public Component {
public:
    Handle<Model> Head;
    Ref<Material> Glad, Sad;
    void Show(bool isGlad) { Head->Materials = {isGlad ? Glad : Sad}; }
};

/// Angles of the joints, and how far the hips are moved. Pitch forwards is positive for spine and head,
/// backwards for arms and legs.
struct Pose {
    std::array<Vector3, JointCount> Angles{};
    Vector3 Shift;
    bool IsGlad = true;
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
    pose.IsGlad = (share < 0.5f ? a : b).IsGlad;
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
    objects[Head]->Find<Face>()->Show(pose.IsGlad);
}

Pose Standing() {
    Pose pose;
    pose.Angles[LeftArm] = {4, 0, -9};
    pose.Angles[RightArm] = {4, 0, 9};
    pose.Angles[LeftElbow] = pose.Angles[RightElbow] = {-14, 0, 0};
    pose.Angles[LeftLeg] = {0, -9, -2.5f};
    pose.Angles[RightLeg] = {0, 9, 2.5f};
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
                           {0, 0.14f, 0});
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
    Pose slump =
        With(Standing(), {{Spine, {14, 0, 0}}, {Head, {12, 0, 0}}, {LeftArm, {-16, 0, -3}}, {RightArm, {-16, 0, 3}}},
             {0, -0.02f, 0});
    slump.IsGlad = false;
    Pose left = slump, right = slump;
    left.Angles[Head] = {10, -22, 0};
    right.Angles[Head] = {10, 22, 0};
    const Pose hand = With(slump, {{RightArm, {-78, 0, -14}}, {RightElbow, {-118, 0, 0}}, {Head, {16, 0, 0}}});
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

Ref<Material> MakeCloth(Ref<Picture> paint) {
    auto made = Make<Material>("Bowling/Figure");
    made->SetMainTexture(std::move(paint));
    return made;
}

/// Painted and kneaded once, however many figures look like that.
struct Wardrobe {
    Ref<Picture> GladFace, SadFace, Shirt;
    std::array<Ref<Mesh>, JointCount> Pieces;
};
const Wardrobe& WardrobeOf(const Look& look) {
    static std::map<const Look*, Wardrobe> wardrobes;
    const auto [found, isNew] = wardrobes.try_emplace(&look);
    Wardrobe& wardrobe = found->second;
    if (!isNew) return wardrobe;
    wardrobe = {PaintFace(look, true), PaintFace(look, false), PaintShirt(look), {}};
    for (int i = 0; i < JointCount; ++i)
        wardrobe.Pieces[i] = Make<Mesh>(Joints[i].Name, [i, &look](Mesh& mesh) { MakePiece(Joint(i), look, mesh); });
    return wardrobe;
}

void Build(const Look& look, SceneObject& root) {
    const Wardrobe& wardrobe = WardrobeOf(look);
    const Ref<Material> plain = MakeCloth(nullptr), glad = MakeCloth(wardrobe.GladFace),
                        shirt = MakeCloth(wardrobe.Shirt);
    const Ref<SceneObject> scaled = root.AddChild("Scaled");
    std::array<Ref<SceneObject>, JointCount> objects;
    for (int i = 0; i < JointCount; ++i) {
        SceneObject& parent = Joints[i].Parent < 0 ? *scaled : *objects[Joints[i].Parent];
        objects[i] = parent.AddChild(Joints[i].Name);
        objects[i]->SetLocalPosition(Joints[i].Place);
        // What is to be seen hangs on an object of its own: the game hides body and head, not the hand.
        objects[i]->AddChild("Look")->Add<Model>([&](Model& model) {
            model.Shape = wardrobe.Pieces[i];
            model.Materials = {i == Head ? glad : i == Spine ? shirt : plain};
        });
    }
    objects[Head]->Add<Face>([&](Face& face) {
        face.Head = objects[Head]->FindChild("Look")->Find<Model>();
        face.Glad = glad;
        face.Sad = MakeCloth(wardrobe.SadFace);
    });
    const Ref<SceneObject> hand = objects[RightElbow]->AddChild("BallHolder");
    hand->SetLocalPosition({0, -0.23f, 0.01f});
    hand->SetLocalAngles({90, 0, 0});    // the ball hangs below it

    const Ref<SceneObject> body = root.AddChild("Body");
    body->Add<Body>([&](Body& made) {
        for (int i = 0; i < JointCount; ++i)
            if (i != Head) made.Pieces.push_back(objects[i]->FindChild("Look")->Find<Model>());
    });

    root.Add<SoftShadow>([](SoftShadow& shadow) {
        shadow.Radius = 0.2f;
        shadow.Height = 0.01f;
    });
    const auto animator = root.Add<Animator>([](Animator& made) { made.SetTable(MatchTable()); });
    root.Add<Game::CharacterRoot>([&](Game::CharacterRoot& figure) {
        figure.Animator = animator;
        figure.ScaledRoot = scaled;
        figure.BallHolderTransform = hand;
        figure.BodyVisual = body;
        figure.HeadVisual = objects[Head]->FindChild("Look");
    });
}

const struct RegisterFigures {
    RegisterFigures() {
        for (const Look& look : Looks)
            RegisterTemplate(PathOf(look.Id), [&look](SceneObject& root) { Build(look, root); });
    }
} Registered;

}    // namespace

std::string PathOf(std::string_view character) {
    return "Assets/AssetBundles/Characters/" + std::string(character) + ".prefab";
}

std::vector<Ref<Picture>> PicturesOf(std::string_view character) {
    const auto look = std::ranges::find(Looks, character, &Look::Id);
    if (look == std::end(Looks)) return {};
    const Wardrobe& wardrobe = WardrobeOf(*look);
    return {wardrobe.GladFace, wardrobe.Shirt};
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
