#include "engine/scene/scene_object.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/scene/catalogue.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"

namespace {

std::vector<std::string> g_heard;

/// Writes down what happens to it, and does what a test asks of it at one of its hooks.
struct Witness : Component {
    void OnCreated() override { Hear("created"); }
    void OnActivated() override { Hear("activated"); }
    void OnDeactivated() override { Hear("deactivated"); }
    void OnFirstFrame() override { Hear("first frame"); }
    void Update() override { Hear("update"); }
    void OnDestroy() override { Hear("destroyed"); }

    void Hear(const std::string& hook) {
        g_heard.push_back(Label + " " + hook);
        if (hook == ActsAt && Act) Act();
    }

    std::string Label = "it";
    std::string ActsAt;
    std::function<void()> Act;
};

using Heard = std::vector<std::string>;
Heard TakeHeard() { return std::exchange(g_heard, {}); }

class SceneObjectTest : public testing::Test {
protected:
    SceneObjectTest() { g_heard.clear(); }

    static Ref<Witness> AddWitness(SceneObject& object, std::string label, std::string actsAt = "",
                                   std::function<void()> act = nullptr) {
        return object.Add<Witness>([&](Witness& witness) {
            witness.Label = std::move(label);
            witness.ActsAt = std::move(actsAt);
            witness.Act = std::move(act);
        });
    }

    Runtime _runtime;
};

TEST_F(SceneObjectTest, HooksRunInsideTheCallThatSwitchesTheWholeSubtree) {
    const auto parent = SceneObject::Create("Parent");
    parent->SetActive(false);
    const auto child = parent->AddChild("Child");
    AddWitness(*parent, "parent");
    AddWitness(*child, "child");
    EXPECT_EQ(TakeHeard(), Heard{});

    parent->SetActive(true);
    EXPECT_EQ(TakeHeard(), (Heard{"parent created", "child created", "parent activated", "child activated"}));
    parent->SetActive(true);
    child->SetActive(false);
    parent->SetActive(false);
    EXPECT_EQ(TakeHeard(), (Heard{"child deactivated", "parent deactivated"}));
    parent->SetActive(true);
    EXPECT_EQ(TakeHeard(), Heard{"parent activated"});
    EXPECT_FALSE(child->IsActive());
}

TEST_F(SceneObjectTest, AHookMaySwitchObjects) {
    const auto parent = SceneObject::Create("Parent");
    const auto child = parent->AddChild("Child");
    const auto other = parent->AddChild("Other");

    // A cell that hides itself when its list hides must come back with the list.
    AddWitness(*child, "cell", "deactivated", [&] { child->SetActive(false); });
    parent->SetActive(false);
    parent->SetActive(true);
    EXPECT_TRUE(child->IsActive());
    TakeHeard();

    // One that finds nothing to show switches itself off, and its neighbour on.
    other->SetActive(false);
    AddWitness(*other, "other");
    child->SetActive(false);
    AddWitness(*child, "shy", "activated", [&] {
        child->SetActive(false);
        other->SetActive(true);
    });
    TakeHeard();
    child->SetActive(true);
    EXPECT_FALSE(child->IsActive());
    EXPECT_EQ(TakeHeard(), (Heard{"shy created", "cell activated", "shy activated", "cell deactivated",
                                  "shy deactivated", "other created", "other activated"}));
}

TEST_F(SceneObjectTest, AComponentEnabledDuringAFrameIsUpdatedFromTheNextOn) {
    const auto object = SceneObject::Create("Object");
    const auto late = SceneObject::Create("Late");
    late->SetActive(false);
    AddWitness(*late, "late");
    AddWitness(*object, "early", "update", [&] { late->SetActive(true); });
    TakeHeard();

    _runtime.RunFrame();
    EXPECT_EQ(TakeHeard(), (Heard{"early first frame", "early update", "late created", "late activated"}));
    _runtime.RunFrame();
    EXPECT_EQ(TakeHeard(), (Heard{"late first frame", "early update", "late update"}));
    object->Find<Witness>()->SetEnabled(false);
    _runtime.RunFrame();
    EXPECT_EQ(TakeHeard(), (Heard{"early deactivated", "late update"}));
}

TEST_F(SceneObjectTest, DestroyedObjectsReadAsNone) {
    const auto parent = SceneObject::Create("Parent");
    Handle<SceneObject> child = parent->AddChild("Child");
    Handle<Witness> witness = AddWitness(*child, "it", "destroyed", [&] { child->SetActive(false); });
    TakeHeard();

    parent->Destroy();
    EXPECT_TRUE(child);
    _runtime.RunFrame();
    EXPECT_FALSE(child);
    EXPECT_FALSE(witness);
    EXPECT_THROW(witness->Host(), AbsentError);
    EXPECT_EQ(TakeHeard(), (Heard{"it first frame", "it update", "it deactivated", "it destroyed"}));
    EXPECT_TRUE(parent->IsDestroyed());
}

TEST_F(SceneObjectTest, AComponentMayDestroyItsObjectAtOnceAndGoOn) {
    const auto object = SceneObject::Create("Object");
    Handle<Witness> witness;
    witness = AddWitness(*object, "it", "update", [&] {
        Handle<SceneObject>(object)->DestroyNow();
        EXPECT_FALSE(witness);
        g_heard.push_back("went on");
    });
    _runtime.RunFrame();
    _runtime.RunFrame();
    EXPECT_EQ(TakeHeard(), (Heard{"it created", "it activated", "it first frame", "it update", "it deactivated",
                                  "it destroyed", "went on"}));
}

TEST_F(SceneObjectTest, AComponentCanBeReplacedWithinOneCall) {
    const auto object = SceneObject::Create("Pin");
    for (int i = 0; i < 3; ++i) {
        const auto old = object->GetOrAdd<Witness>();
        old->DestroyNow();
        EXPECT_FALSE(object->Find<Witness>());
    }
    EXPECT_TRUE(object->GetOrAdd<Witness>()->IsLive());
    EXPECT_EQ(object->Components().size(), 1u);
}

TEST_F(SceneObjectTest, ATemplateSetsFieldsBeforeItsComponentsAreCreated) {
    const Ref<Template> pins = Make<Template>("Assets/Pin", [](SceneObject& root) {
        root.SetLocalPosition({0, 1, 0});
        const auto witness = root.AddChild("Body")->Add<Witness>();
        witness->Label = "body";
    });
    const auto deck = SceneObject::Create("Deck");
    deck->SetLocalPosition({5, 0, 0});
    TakeHeard();

    const auto pin = pins->Create(deck.Get());
    EXPECT_EQ(TakeHeard(), (Heard{"body created", "body activated"}));
    EXPECT_EQ(pin->Name(), "Pin");
    EXPECT_EQ(pin->Position(), (Vector3{5, 1, 0}));
}

TEST_F(SceneObjectTest, PlacesFollowTheParent) {
    const auto parent = SceneObject::Create("Parent");
    const auto child = parent->AddChild("Child");
    parent->SetLocalPosition({1, 2, 3});
    parent->SetLocalAngles({0, 90, 0});
    parent->SetLocalScale(2);
    child->SetLocalPosition({0, 0, 1});
    EXPECT_TRUE(IsNear(child->Position(), {3, 2, 3})) << child->Position();
    EXPECT_TRUE(IsNear(parent->ToLocal(child->Position()), {0, 0, 1}));

    child->SetParent(nullptr);
    EXPECT_TRUE(IsNear(child->Position(), {3, 2, 3})) << child->Position();
    EXPECT_FLOAT_EQ(child->Scale().X, 2);
    EXPECT_NEAR(child->Angles().Y, 90, 0.001);
    child->SetLocalPosition({0, 0, 1});
    child->SetParent(parent.Get(), SceneObject::Keep::Local);
    EXPECT_EQ(child->LocalPosition(), (Vector3{0, 0, 1}));
    EXPECT_THROW(parent->SetParent(child.Get()), std::logic_error);
}

struct Marked {
    virtual ~Marked() = default;
    virtual int Mark() const = 0;
};
struct MarkedWitness : Witness, Marked {
    int Mark() const override { return 7; }
};

TEST_F(SceneObjectTest, ComponentsAreFoundByTypeAndInterface) {
    const auto root = SceneObject::Create("Root");
    const auto hand = root->AddChild("Body")->AddChild("Hand");
    hand->SetActive(false);
    const auto marked = hand->Add<MarkedWitness>();

    EXPECT_EQ(root->FindBelow<Marked>()->Mark(), 7);
    EXPECT_EQ(root->FindBelow<Witness>(), marked);
    EXPECT_EQ(hand->FindAbove<MarkedWitness>(), marked);
    EXPECT_EQ(Scenes::FindFirst<Witness>(), marked);
    EXPECT_EQ(root->FindChild("Body/Hand"), hand);
    EXPECT_FALSE(root->Find<Witness>());
    EXPECT_THROW(root->Find<Witness>()->Host(), AbsentError);
    EXPECT_EQ(Scenes::FindRoot("Root"), root);
}

}    // namespace
