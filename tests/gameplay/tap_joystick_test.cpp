/*
 * Drives a joystick with simulated fingers and keys, and checks which calls its handler hears and
 * in what order. The fixture puts a 200 by 200 pad in the middle of a 1000 by 1000 screen, so
 * {500, 500} is its centre and a pull of 100 is full power. The player writes each callback as a
 * word into one string, and taking that string empties it, so an expectation covers what was heard
 * since the last one. Time passes where a test runs the runtime; finger events in between need no
 * frame. The key test adds gestures with a handler of their own to the same gesture controller.
 */
#include "gameplay/input/tap_joystick.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/scene/runtime.h"
#include "engine/ui/interface.h"
#include "engine/ui/keys.h"

using namespace Client::Control;

namespace {

// Keeps the values of the latest move beside the log, since the log tells only that a move was
// heard.
struct Player : Component, ITapJoystickHandler {
    void OnTap(int, Vector2) override { Heard += "tap "; }
    void OnPress(int) override { Heard += "press "; }
    void OnLongPress(int) override { Heard += "long "; }
    void OnMove(int, float power, Vector2 direction, bool isInCancelZone) override {
        Power = power;
        Direction = direction;
        // Moves in a row count as one word, so the expectations don't depend on how many were
        // sent. The size check comes first because after "tap ", 4 letters long, size() - 5 would
        // wrap around and substr would throw.
        if (Heard.size() < 5 || Heard.substr(Heard.size() - 5) != "move ") Heard += "move ";
        IsInCancelZone = isInCancelZone;
    }
    void OnCancel(int) override { Heard += "cancel "; }
    void OnRelease(int, float, Vector2) override { Heard += "release "; }

    std::string Take() { return std::exchange(Heard, ""); }

    std::string Heard;
    float Power = 0;
    Vector2 Direction;
    bool IsInCancelZone = false;
};

class TapJoystickTest : public testing::Test {
protected:
    TapJoystickTest() {
        Engine::Interface::Current().SetScreenSize({1000, 1000});
        _canvas->Host().Add<Canvas>();
        const auto back = Engine::Rectangle::Create("Back", &_canvas->Host());
        back->Place({0.5f, 0.5f}, {0, 0}, {200, 200});
        _joystick = back->Host().Add<TapJoystick>([&](TapJoystick& joystick) {
            joystick.Back = back->Host().Add<Image>();
            joystick.GestureController = back->Host().Add<GestureController>();
        });
        // The tests choose their holds and distances around these three values, so changing one
        // means checking those numbers again.
        _config->TapTime = 0.3f;
        _config->LongPressTime = 0.5f;
        _config->DeathZoneRadius = 20;
        _joystick->Init(_player.Get(), 1, _config);
        _runtime.RunFrame();
    }
    void Hold(float seconds) { _runtime.RunFor(seconds); }

    // Declared first, so it is built before the scene objects below and destroyed after them.
    Runtime _runtime;
    Ref<Engine::Rectangle> _canvas = Engine::Rectangle::Create("Canvas", nullptr);
    Ref<Player> _player = SceneObject::Create("Player")->Add<Player>();
    Ref<JoystickConfig> _config = Make<JoystickConfig>();
    Ref<TapJoystick> _joystick;
    Pointers& _fingers = Pointers::Current();
};

TEST_F(TapJoystickTest, TellsTapsPressesAndPulls) {
    _fingers.Tap({500, 500});
    EXPECT_EQ(_player->Take(), "press tap release ");

    _fingers.Down(0, {500, 500});
    // 0.45 seconds is past the 0.3 of a tap but short of the 0.5 of a long press, so nothing
    // follows the press yet.
    Hold(0.45f);
    EXPECT_EQ(_player->Take(), "press ");
    Hold(2);
    EXPECT_EQ(_player->Take(), "long ");    // once a touch
    _fingers.Up(0, {500, 500});
    EXPECT_EQ(_player->Take(), "release ");    // too long for a tap

    _fingers.Down(0, {500, 500});
    // 15 from the centre, with a dead zone of 20.
    _fingers.Move(0, {515, 500});
    EXPECT_EQ(_player->Take(), "press ");    // still in the dead zone
    // 50 of the 100 to the rim gives a power of 0.5, straight along y.
    _fingers.Move(0, {500, 550});
    EXPECT_EQ(_player->Take(), "move ");
    EXPECT_FLOAT_EQ(_player->Power, 0.5f);
    EXPECT_TRUE(IsNear(_player->Direction, {0, 1}));
    // 400 from the centre is far beyond the rim, and the power stops at 1.
    _fingers.Move(0, {900, 500});
    EXPECT_FLOAT_EQ(_player->Power, 1);
    _fingers.Up(0, {900, 500});
    // The finger was down for no time at all, yet no tap is heard: a touch that has moved ends
    // with a plain release.
    EXPECT_EQ(_player->Take(), "move release ");
}

TEST_F(TapJoystickTest, LettingGoOutsideTheCircleCancels) {
    const auto zone = SceneObject::Create("Zone")->Add<JoystickCancelZone>();
    zone->ZoneType = JoystickCancelZone::CancelZoneType::Circle;
    // Measured from the joystick's centre: the pull to 600 is 100 long and stays inside, the one
    // to 700 is 200 long and lies outside.
    zone->CircleZoneRadius = 150;
    _joystick->CancelZone = zone;

    _fingers.Down(0, {500, 500});
    _fingers.Move(0, {600, 500});
    EXPECT_FALSE(_player->IsInCancelZone);
    _fingers.Move(0, {700, 500});
    EXPECT_TRUE(_player->IsInCancelZone);
    // The cancel takes the place of the release, so a handler hears one of the two.
    _fingers.Up(0, {700, 500});
    EXPECT_EQ(_player->Take(), "press move cancel ");
}

TEST_F(TapJoystickTest, ABlockedJoystickIsSilentUntilNothingBlocksIt) {
    _fingers.Down(0, {500, 500});
    _fingers.Move(0, {550, 500});
    // Blocking in the middle of a pull cancels it at once. The second state adds no further
    // cancel, and neither the lifted finger nor the new tap is heard.
    _joystick->AddState(JoystickState::Blocked);
    _joystick->AddState(JoystickState::Disabled);
    _fingers.Up(0, {550, 500});
    _fingers.Tap({500, 500});
    EXPECT_EQ(_player->Take(), "press move cancel ");

    // States add up: taking one away uncovers the other, and the joystick answers again once both
    // are gone.
    _joystick->RemoveState(JoystickState::Blocked);
    EXPECT_EQ(_joystick->CurrentState(), InternalJoystickState::Disabled);
    _joystick->RemoveState(JoystickState::Disabled);
    _fingers.Tap({500, 500});
    EXPECT_EQ(_player->Take(), "press tap release ");

    _fingers.Down(0, {500, 500});
    // Pausing cancels the held touch without waiting for a frame.
    _runtime.SetPaused(true);    // a call comes in
    EXPECT_EQ(_player->Take(), "press cancel ");
}

TEST_F(TapJoystickTest, AFingerMayOutlastACooldown) {
    _config->ActiveWhileDisabled = true;
    _fingers.Down(0, {500, 500});
    _fingers.Move(0, {550, 500});
    // The cooldown cancels the pull, and the move that follows is kept from the player although
    // the finger is still down.
    _joystick->AddState(JoystickState::OnCooldown);
    _fingers.Move(0, {500, 550});
    EXPECT_EQ(_player->Take(), "press move cancel ");
    // The finger never left, so the joystick goes back to Moved and not to Idle.
    _joystick->RemoveState(JoystickState::OnCooldown);
    EXPECT_EQ(_joystick->CurrentState(), InternalJoystickState::Moved);
    // The last direction heard was {1, 0}, so {0, 1} shows that moves arrive again. They do so
    // without a second press, as the last line of the test confirms.
    _fingers.Move(0, {500, 600});
    EXPECT_TRUE(IsNear(_player->Direction, {0, 1}));
    _joystick->AddState(JoystickState::OnCooldown);
    _fingers.Up(0, {500, 600});
    _joystick->RemoveState(JoystickState::OnCooldown);
    EXPECT_EQ(_joystick->CurrentState(), InternalJoystickState::Idle);    // it was lifted meanwhile
    EXPECT_EQ(_player->Take(), "move cancel ");
}

// Logs how a gesture begins and ends; moves only update Place, so they leave no word in Heard.
struct Steered : Component, IMetaGestureHandler, ITapGestureHandler {
    void OnTap(Vector2, const Ref<InterfaceCamera>&) override { Heard += "tap "; }
    void OnTouchBegan(Vector2, const Ref<InterfaceCamera>&) override { Heard += "began "; }
    void OnTouchMoved(Vector2 position, const Ref<InterfaceCamera>&) override { Place = position; }
    void OnTouchEnded(Vector2, const Ref<InterfaceCamera>&) override { Heard += "ended "; }
    void OnTouchCanceled(Vector2, const Ref<InterfaceCamera>&) override { Heard += "cancelled "; }

    std::string Heard;
    Vector2 Place;
};

TEST_F(TapJoystickTest, KeysSteerAndTap) {
    const auto steered = SceneObject::Create("Steered")->Add<Steered>();
    using KeySet = KeyboardMetaGesture::KeySet;
    // The 10 is the length of the position the keys report: 'd' alone gives {10, 0}.
    _joystick->GestureController->AddGesture(Make<KeyboardMetaGesture>(steered.Get(), KeySet::Letters, 10.0f));
    _joystick->GestureController->AddGesture(Make<KeyboardTapGesture>(steered.Get()));
    // Changes all the given keys before running one frame, so the gestures see them as pressed or
    // let go together.
    const auto press = [this](std::initializer_list<int> keys, bool isDown) {
        for (const int key : keys) Keys::Current().Change(key, isDown);
        _runtime.RunFrame();
    };

    press({'d'}, true);
    EXPECT_TRUE(IsNear(steered->Place, {10, 0}));
    // 'd' is still held. Left and up make {-1, 1}, which is scaled to length 10, about {-7.07,
    // 7.07}, so a diagonal is no longer than a straight line.
    press({'a', 'w'}, true);    // left wins over right
    EXPECT_TRUE(IsNear(steered->Place, Vector2{-1, 1}.Normalized() * 10));
    // Changing keys on the way went on with the same touch: one beginning and one end for all
    // three.
    press({'a', 'w', 'd'}, false);
    EXPECT_EQ(steered->Heard, "began ended ");

    // The space key taps when it is let go, so pressing it adds nothing yet.
    press({' '}, true);
    EXPECT_EQ(steered->Heard, "began ended ");
    press({' '}, false);
    EXPECT_EQ(steered->Heard, "began ended tap ");
}

}    // namespace
