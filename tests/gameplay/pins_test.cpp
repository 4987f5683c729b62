#include <gtest/gtest.h>

#include "engine/ui/rectangle.h"
#include "gameplay/lane_rig.h"
#include "gameplay/physics/collision_handler.h"
#include "gameplay/pins/pin_behaviours.h"
#include "gameplay/pins/pin_layout_helper.h"
#include "gameplay/scene/pin_machine.h"
#include "model/configs/match/pin_layouts.h"

namespace {

using Shared::Messages::Configs::PinType;

TEST(SpecialPins, ChangeForOneThrowAndAreThemselvesAgain) {
    LaneRig rig;
    rig.Reset({0, 1, 2});
    const Ref<Game::Pin> small = rig.Pins->GetPins()[0], big = rig.Pins->GetPins()[1];
    const auto look = big->GetRenderer()->SharedMaterial();
    const float mass = big->Mass(), center = big->CenterOfMass().Y;

    const auto special = Make<Game::PinBehaviourModule>(rig.Pins);
    std::vector<bool> states;    // of the flashing pin: solid or not
    special->OnPinFlashStateChanged.Attach(Bind([&](int pin, bool isSolid) {
        EXPECT_EQ(pin, 1);
        states.push_back(isSolid);
    }));
    special->Prepare({PinType::SmallPin, PinType::BigFlashPin, PinType::StandartPin});
    EXPECT_FLOAT_EQ(small->Mass(), 0.4f * mass);
    EXPECT_FLOAT_EQ(small->Host().Scale().Y, 0.775f);
    EXPECT_FLOAT_EQ(big->CenterOfMass().Y, 1.4f * center);

    rig.RunSteps(100);
    EXPECT_TRUE(rig.Pins->IsAllPinStops());    // they stand and sleep in any size
    special->OnStartThrow();
    rig.RunSteps(250);                         // 5 seconds: solid for 3, then a ghost …
    EXPECT_TRUE(rig.Pins->IsAllPinStops());    // nobody waits for it to fall
    rig.RunSteps(100);                         // … for 3, and solid again
    special->OnEndThrow();
    EXPECT_EQ(states, (std::vector{true, false, true}));
    EXPECT_EQ(rig.Pins->GetPinsUpIndices(), (std::vector{0, 1, 2}));

    special->Reset();
    EXPECT_EQ(big->GetRenderer()->SharedMaterial(), look);
    EXPECT_FLOAT_EQ(big->Mass(), mass);
    EXPECT_FLOAT_EQ(big->CenterOfMass().Y, center);
    EXPECT_FLOAT_EQ(small->Host().Scale().Y, 1);
    EXPECT_FALSE(big->Body->IsKinematic());
}

TEST(PinBoxGate, TellsWhatComesAndGoesOnce) {
    LaneRig rig;
    const Ref<SceneObject> gate = SceneObject::Create("Gate");
    gate->SetPosition({0, 0.2f, 10});
    const auto collider = gate->Add<Collider>([](Collider& c) {
        c.Shape = BoxShape{{1, 0.4f, 0.5f}};
        c.SetTrigger(true);
    });
    std::vector<std::string> told;
    const auto handler = gate->Add<CollisionHandler>([&](CollisionHandler& h) { h.GOCollider = collider; });
    const auto note = [&told](const char* what) {
        return Bind([&told, what](SceneObject&, SceneObject& other) {
            if (other.Find<Game::Ball>()) told.push_back(what);
        });
    };
    const auto in = note("in"), out = note("out");
    handler->OnCollisionEnterEvent.Attach(in);
    handler->OnCollisionExitEvent.Attach(out);

    rig.Reset();
    rig.Launch({});
    rig.Settle();
    EXPECT_EQ(told, (std::vector<std::string>{"in", "out"}));
    EXPECT_LT(rig.Pins->PinsUpCount(), 10);    // nothing was in the ball's way

    told.clear();
    handler->DeactivateCollider();
    rig.Reset();
    rig.Launch({});
    rig.Settle();
    EXPECT_TRUE(told.empty());
}

TEST(PinLayout, PlacesPinsOnTheLaneAndInPictures) {
    using namespace Client;
    const auto config = Make<Shared::Messages::Configs::PinLayoutConfig>();
    const auto wings = Make<Shared::Messages::Configs::PinLayout>();
    wings->Id = "wings";
    wings->Name = "Wings";
    wings->Pattern = "11,,17";
    config->Layouts.Add(wings);

    EXPECT_EQ(PinLayoutHelper::GetPinLayoutPositions("unknown", config).size(), 10u);    // the standard triangle
    const auto positions = PinLayoutHelper::GetPinLayoutPositions("wings", config);
    ASSERT_EQ(positions.size(), 2u);
    EXPECT_TRUE(IsNear(positions[0], {-0.4572f, 0, 0.790575f}));
    EXPECT_EQ(PinLayoutHelper::GetPinLayoutName(config, "11,,17"), "Wings");
    EXPECT_EQ(PinLayoutHelper::GetPinLayoutName(config, "11,17"), "");

    Runtime game;
    std::vector<Ref<SceneObject>> icons;
    for (int i = 0; i < 3; ++i) {
        icons.push_back(SceneObject::Create("Pin"));
        Rectangle::On(*icons.back())->SetSize({10, 10});
    }
    PinLayoutHelper::SetupPinPositionsForPinLayout({70, 70}, icons, "44,17");
    EXPECT_TRUE(IsNear(Rectangle::On(*icons[0])->AnchorMin(), {0.5f, 0.5f}));
    EXPECT_TRUE(IsNear(Rectangle::On(*icons[1])->AnchorMin(), {65 / 70.0f, 65 / 70.0f}));
    EXPECT_FALSE(icons[2]->IsActive());
}

TEST(PinMachine, ShowsOnlyThePinsThatItMovesAndSweepsOnlyADeckWithPinsOnIt) {
    LaneRig rig;
    const Ref<Gameplay::PinMachine> machine = Scenes::FindFirst<Gameplay::PinMachine>();
    const auto seen = [&] {
        int count = 0;
        for (const auto& part : machine->Host().FindAllBelow<Engine::Model>()) count += part->Host().IsActive();
        return count;
    };
    rig.Pins->ResetPins(List<int>::Empty());
    rig.Pins->ResetPins({4});
    EXPECT_EQ(seen(), 1);
    rig.RunSteps(40);

    const Ref<Game::Pin> pin = rig.Pins->GetPins()[4];
    const struct {
        const char* Name;
        float Z;
        int Seen;
    } cases[] = {{"in the pit", 19.6f, 0}, {"on the deck", 18.5f, 2}};
    for (const auto& c : cases) {
        pin->Host().SetPosition({0, c.Seen > 0 ? 0.06f : -0.3f, c.Z});
        pin->Host().SetAngles({90, 0, 0});
        rig.Pins->OnSweep.Raise();
        EXPECT_EQ(seen(), c.Seen) << c.Name;
    }
}

}    // namespace
