#include "ui/store/wheel/wheel_controller.h"

#include <algorithm>
#include <cmath>

#include "core_loop/player/player_data.h"
#include "engine/math/random.h"
#include "engine/scene/catalogue.h"
#include "engine/scene/time.h"
#include "foundation/sound/sound_behaviour.h"
#include "foundation/util/ui_utils.h"
#include "model/entities/chest_templates.h"
#include "model/entities/item_templates.h"
#include "network/data/entity_templates_holder.h"
#include "ui/kit/pieces.h"

using namespace Kit;
using Client::EntityTemplatesHolder;
using namespace Shared::Messages::Entities::Templates;

namespace UISystem {

namespace {

constexpr int Lamps = 23;    // the pin takes the place of the one on top
constexpr float Pi = 3.14159265f;

void Rotate(SceneObject& object, float degrees) { object.SetLocalAngles({0, 0, degrees}); }

SceneObject& AddCentred(SceneObject& parent, Vector2 fromMiddle, Vector2 size) {
    const Ref<Rectangle> place = Rectangle::Create("Part", &parent);
    place->Place({0.5f, 0.5f}, fromMiddle, size);
    return place->Host();
}

struct Prize {
    std::string Icon, Count;
};
Prize PrizeOf(const Client::Services& services, const Text& id) {
    const EntityTemplatesHolder& templates = *services.Templates;
    const std::int32_t room = services.Player->LastUnlockerRoomId.Get();
    const auto found = templates.GetTemplateById(id);
    const auto money = [](std::uint32_t amount) { return UIUtils::KiloFormatWithoutSpace(float(amount)); };
    if (const auto silver = found.As<SilverPackTemplate>())
        return {EntityTemplatesHolder::GetPathToCurrencyIcon(silver->Icon), money(silver->SilverAmount)};
    if (const auto gold = found.As<GoldPackTemplate>())
        return {EntityTemplatesHolder::GetPathToCurrencyIcon(gold->Icon), money(gold->GoldAmount)};
    if (const auto look = templates.GetVisualChestData(templates.GetChestFromGroup(id, room)))
        return {EntityTemplatesHolder::GetPathToChestIcon(look->Icon), "X1"};
    if (const auto pack = templates.GetCastedTemplateById<CardPackTemplate>(templates.GetCardPackFromGroup(id, room)))
        return {EntityTemplatesHolder::GetPathToCardPackIcon(pack->Rarity),
                "X" + std::to_string(pack->GetTotalCardCount())};
    return {};
}

}    // namespace

Ref<WheelController> WheelController::Add(SceneObject& parent, Box box) {
    constexpr float Rim = 80;
    SceneObject& object = AddArea(parent, box, "Wheel");
    const Ref<WheelController> wheel = object.Add<WheelController>();
    wheel->_rim = AddPlate(object, {0, 0, box.Width, box.Height}, {});
    SceneObject& clip = AddRoundClip(object, Box{0, 0, box.Width, box.Height}.Shrunk(Rim), box.Width / 2 - Rim);
    const float radius = box.Width / 2 - Rim;
    wheel->_drum = &AddCentred(clip, {}, {2 * radius, 2 * radius});
    for (int i = 0; i < WheelRoll::Segments; ++i) wheel->AddSegment(*wheel->_drum, i, radius);
    AddKnobs(*wheel->_drum, radius);
    wheel->_whirl = &AddRays(clip, {0, 0, 2 * radius, 2 * radius}, Cream.Top, 0.5f)->Host();
    wheel->AddLamps(object, box.Width / 2 - Rim / 2);
    constexpr float Hub = 220, PinWidth = 110, PinHeight = 150;
    SceneObject& hub = AddPlate(object, {(box.Width - Hub) / 2, (box.Height - Hub) / 2, Hub, Hub},
                                Raised(Gold, {Hub / 2, 5, 0, 7, 12, 18}))
                           ->Host();
    AddPicture(hub, {14, 14, Hub - 28, Hub - 28}, "UI/Icons/ball");
    wheel->_hub = &hub;
    SceneObject& pin = AddArea(object, {(box.Width - PinWidth) / 2, -50, PinWidth, PinHeight}, "Pin");
    AddPicture(pin, {0, 0, PinWidth, PinHeight}, "UI/Icons/arrow_down")->SetTint(Red.Middle);
    wheel->_pin = &pin;
    wheel->SetLook(false);
    return wheel;
}

void WheelController::AddSegment(SceneObject& drum, int index, float radius) {
    constexpr float IconSide = 150, LabelHeight = 56;
    const float turn = WheelRoll::SegmentDegrees * float(index);
    Segment segment;
    SceneObject& back = AddCentred(drum, {}, {2 * radius, 2 * radius});
    segment.Back = back.Add<Image>();
    segment.Back->SetFill(ImageFill::Round);
    segment.Back->SetFillAmount(1.0f / WheelRoll::Segments);
    Rotate(back, turn + WheelRoll::SegmentDegrees / 2);    // it runs clockwise from its own top
    SceneObject& content = AddCentred(drum, {}, {2 * radius, 2 * radius});
    Rotate(content, turn);
    segment.Icon = AddCentred(content, {0, radius * 0.72f}, {IconSide, IconSide}).Add<Image>();
    segment.Icon->SetKeepsShape(true);
    segment.Icon->Host().SetActive(false);    // until the prizes are known
    segment.Count = AddText(content, {radius - 90, radius * 0.49f, 180, LabelHeight}, "", Letters::Head, Wine);
    _segments.push_back(segment);
}

/// Between the segments.
void WheelController::AddKnobs(SceneObject& drum, float radius) {
    constexpr float Size = 30;
    for (int i = 0; i < WheelRoll::Segments; ++i) {
        SceneObject& border = AddCentred(drum, {}, {2 * radius, 2 * radius});
        Rotate(border, WheelRoll::SegmentDegrees * (float(i) + 0.5f));
        AddCentred(border, {0, radius - Size}, {Size, Size}).Add<Engine::Plate>()->SetStyle(Spot(Size, Gold));
    }
}

void WheelController::AddLamps(SceneObject& rim, float radius) {
    constexpr float Size = 32, Apart = 15;
    for (int i = 1; i <= Lamps; ++i) {
        const float angle = float(i) * Apart * Pi / 180;
        SceneObject& lamp = AddCentred(rim, {radius * std::sin(angle), radius * std::cos(angle)}, {Size, Size});
        _lamps.push_back(lamp.Add<Engine::Plate>());
    }
}

void WheelController::SetupData(const Client::Services& services, const List<Text>& rewardIds) {
    const std::vector<Text>& ids = rewardIds.OrEmpty();
    for (std::size_t i = 0; i < std::min(ids.size(), _segments.size()); ++i) {
        const Prize prize = PrizeOf(services, ids[i]);
        _segments[i].Icon->SetSource(Engine::Catalogue::Load<Sprite>(prize.Icon));
        _segments[i].Icon->Host().SetActive(!prize.Icon.empty());
        _segments[i].Count->SetText(prize.Count);
    }
}

void WheelController::SetLook(bool isPremium) {
    _isPremium = isPremium;
    _lampPhase = 0;
    _lampLoop = 1.5f;
    _whirl->SetActive(isPremium);
    _rim->SetStyle(Raised(isPremium ? Violet : Gold, {_rim->Area().Width() / 2, 8, 14, 7, 40, 50}));
    for (std::size_t i = 0; i < _segments.size(); ++i)
        _segments[i].Back->SetTint(i % 2 ? Cream.Middle : isPremium ? Gold.Middle : Pink.Middle);
    ShowLamps();
}

void WheelController::RollToIndex(int index) {
    _roll.Start(index);
    _passedKnobs = 0;
    _lampLoop = 0.25f;
    _hub->SetLocalScale(0.9f);
    Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::WheelOfFortuneSpinning, true);
}

void WheelController::Turn(float degrees) { Rotate(*_drum, -degrees); }

void WheelController::Update() {
    const float seconds = Engine::Time::FrameSeconds();
    _lampPhase += seconds / _lampLoop;
    if (_isPremium || _roll.IsRolling()) ShowLamps();
    if (!_roll.IsRolling()) return;
    _roll.Advance(seconds);
    Turn(_roll.Degrees());
    KnockPin(seconds);
    if (_roll.IsRolling()) return;
    _lampLoop = 1.2f;
    Rotate(*_pin, 0);
    _hub->SetLocalScale(1.0f);
    Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::WheelOfFortuneStop, false);
    ShowLamps();
    OnRollEnd.Raise();
}

/// Each knob knocks it aside, and clicks. At full speed they pass faster than one hears.
void WheelController::KnockPin(float seconds) {
    constexpr float Shortest = 0.05f;    // seconds between two clicks
    constexpr const char* Clicks[] = {"Assets/sounds/wheel_pin_1.ogg", "Assets/sounds/wheel_pin_2.ogg",
                                      "Assets/sounds/wheel_pin_3.ogg"};
    _sinceClick += seconds;
    const int knobs = int(_roll.Degrees() / WheelRoll::SegmentDegrees + 0.5f);
    const bool isHit = std::exchange(_passedKnobs, knobs) != knobs;
    Rotate(*_pin, isHit ? -14.0f : 0.0f);
    if (!isHit || _sinceClick < Shortest) return;
    _sinceClick = 0;
    const float volume = 0.35f + 0.15f * float(Random::Below(4));
    Host().GetOrAdd<SoundBehaviour>()->PlayOneShot(Engine::Catalogue::Load<AudioClip>(Clicks[_clicks++ % 3]), volume);
}

/// Every third one at rest; a chase while it rolls, and always around the paid wheel.
void WheelController::ShowLamps() {
    constexpr Color dim = Color::FromHex(0xa3560a), bright = Color::FromHex(0xfff3c4);
    const bool isChase = _isPremium || _roll.IsRolling();
    const int group = _isPremium ? 4 : 12;
    for (int i = 0; i < int(_lamps.size()); ++i) {
        const float place = _lampPhase + float((int(_lamps.size()) - 1 - i) % group) / float(group);
        const float light = isChase ? std::max(0.0f, 1 - 2 * (place - std::floor(place))) : float((i + 1) % 3 == 0);
        const Color color = Engine::Lerp(dim, bright, light);
        _lamps[std::size_t(i)]->SetStyle(Flat(16, color, color));
    }
}

}    // namespace UISystem
