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
#include "ui/kit/movement.h"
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
    constexpr float Rim = 70, Hub = 220;
    const float radius = box.Width / 2 - Rim;
    SceneObject& object = AddArea(parent, box, "Wheel");
    const Ref<WheelController> wheel = object.Add<WheelController>();
    wheel->_rim = AddPlate(object, {0, 0, box.Width, box.Height}, {});
    wheel->AddLamps(object, radius + Rim / 2);
    SceneObject& drum = AddCentred(object, {}, {2 * radius, 2 * radius});
    wheel->_drum = drum.Add<Image>();
    wheel->_whirl = &AddRays(drum, {0, 0, 2 * radius, 2 * radius}, Gold.Top, 0.4f)->Host();
    for (int i = 0; i < WheelRoll::Segments; ++i) wheel->AddSegment(drum, i, radius);
    SceneObject& hub = AddCentred(object, {}, {Hub, Hub});
    wheel->_hub = Wear(hub, {});
    wheel->_ball = AddPicture(hub, Box{0, 0, Hub, Hub}.Shrunk(16), "");
    wheel->_pin = &AddCentred(object, {0, box.Height / 2 - 4}, {156, 208});
    AddPicture(*wheel->_pin, {0, 0, 156, 208}, "UI/Wheel/pointer");
    wheel->SetLook(false);
    return wheel;
}

void WheelController::AddSegment(SceneObject& drum, int index, float radius) {
    constexpr float IconSide = 142, LabelHeight = 56;
    Segment segment;
    SceneObject& content = AddCentred(drum, {}, {2 * radius, 2 * radius});
    Rotate(content, WheelRoll::SegmentDegrees * float(index));
    segment.Icon = AddCentred(content, {0, radius * 0.71f}, {IconSide, IconSide}).Add<Image>();
    segment.Icon->SetKeepsShape(true);
    segment.Icon->Host().SetActive(false);    // until the prizes are known
    segment.Count = AddText(content, {radius - 90, radius * 0.5f, 180, LabelHeight}, "", Letters::Head, Wine);
    _segments.push_back(segment);
}

void WheelController::AddLamps(SceneObject& rim, float radius) {
    constexpr float Size = 32, Apart = 15;
    constexpr Color brown = Color::FromHex(0x7a3a08), light = Color::FromHex(0xffe88a);
    PlateStyle socket = Flat(Size / 2, brown, Color::FromHex(0xb5660f));
    socket.Behind = {{Color::White().WithAlpha(0.45f), 3}};
    PlateStyle halo = Flat(Size / 2, light, light);
    halo.Behind = {{light, 0, 20, 16}};
    PlateStyle bulb = Flat(Size / 2, Color::White(), light);
    bulb.Behind = {{brown, 0, 0, 3}, {Color::Black().WithAlpha(0.35f), 6, 6, 2}};
    for (int i = 1; i <= Lamps; ++i) {
        const float angle = float(i) * Apart * Pi / 180;
        const auto add = [&](const PlateStyle& style) {
            const Vector2 place{radius * std::sin(angle), radius * std::cos(angle)};
            return Wear(AddCentred(rim, place, {Size, Size}), style);
        };
        add(socket);
        const Ref<Plate> shine = add(halo);
        _lamps.push_back({shine, add(bulb)});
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
    _drum->SetSource(PictureAt(isPremium ? "UI/Wheel/paid" : "UI/Wheel/free"));
    _ball->SetSource(PictureAt(isPremium ? "Items/Balls/Large/newbie_6" : "Items/Balls/Large/spin_1"));
    const Color edge = (isPremium ? Violet : Pink).Outline;
    const auto round = [edge](Tone tone, const Plate& plate, float foot) {
        tone.Foot = tone.Outline = edge;
        return Raised(tone, {plate.Area().Width() / 2, 6, foot, 8, 30, 40});
    };
    _rim->SetStyle(round(isPremium ? Violet : Gold, *_rim, 18));
    _hub->SetStyle(round(Gold, *_hub, 0));
    ShowLamps();
}

void WheelController::RollToIndex(int index) {
    _roll.Start(index);
    _won = index;
    _passedKnobs = 0;
    _lampLoop = 0.25f;
    _hub->Host().SetLocalScale(0.9f);
    Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::WheelOfFortuneSpinning, true);
}

void WheelController::Turn(float degrees) { Rotate(_drum->Host(), -degrees); }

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
    _hub->Host().SetLocalScale(1.0f);
    Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::WheelOfFortuneStop, false);
    ShowLamps();
    Pop(_segments[std::size_t(_won)].Icon->Host(), 0.5f);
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

/// Every third one at rest; a chase while it rolls, and always around the paid wheel, where none is ever dark.
void WheelController::ShowLamps() {
    const bool isChase = _isPremium || _roll.IsRolling();
    const int group = _isPremium ? 4 : 12;
    for (int i = 0; i < int(_lamps.size()); ++i) {
        const float place = _lampPhase + float((int(_lamps.size()) - 1 - i) % group) / float(group);
        const float light = isChase ? std::max(0.0f, 1 - 2 * (place - std::floor(place))) : float((i + 1) % 3 == 0);
        const Lamp& lamp = _lamps[std::size_t(i)];
        lamp.Halo->SetAlpha(light);
        lamp.Bulb->SetAlpha(_isPremium ? 1 : light);
    }
}

}    // namespace UISystem
