#include "ui/store/wheel/wheel_controller.h"

#include <algorithm>

#include "engine/scene/catalogue.h"
#include "engine/scene/time.h"
#include "foundation/sound/sound_behaviour.h"
#include "foundation/util/ui_utils.h"
#include "model/entities/chest_templates.h"
#include "model/entities/item_templates.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"

using namespace Kit;
using Client::EntityTemplatesHolder;
using namespace Shared::Messages::Entities::Templates;

namespace UISystem {

namespace {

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
    wheel->_lights = WheelLightController::Add(object, radius + Rim / 2);
    SceneObject& drum = AddCentred(object, {}, {2 * radius, 2 * radius});
    wheel->_drum = drum.Add<Image>();
    wheel->_whirl = &AddRays(drum, {0, 0, 2 * radius, 2 * radius}, Gold.Top, 0.4f)->Host();
    for (int i = 0; i < WheelRoll::Segments; ++i) wheel->AddSegment(drum, i, radius);
    SceneObject& hub = AddCentred(object, {}, {Hub, Hub});
    wheel->_hub = Wear(hub, {});
    wheel->_ball = AddPicture(hub, Box{0, 0, Hub, Hub}.Shrunk(16), "");
    SceneObject& pin = AddCentred(object, {0, box.Height / 2 - 4}, {156, 208});
    AddPicture(pin, {0, 0, 156, 208}, "UI/Wheel/pointer");
    wheel->_pin = pin.Add<WheelPin>();
    wheel->SetLook(false);
    return wheel;
}

void WheelController::AddSegment(SceneObject& drum, int index, float radius) {
    constexpr float IconSide = 142, LabelHeight = 56;
    WheelSegment segment;
    SceneObject& content = AddCentred(drum, {}, {2 * radius, 2 * radius});
    Rotate(content, WheelRoll::SegmentDegrees * float(index));
    segment.Icon = AddCentred(content, {0, radius * 0.71f}, {IconSide, IconSide}).Add<Image>();
    segment.Icon->SetKeepsShape(true);
    segment.Icon->Host().SetActive(false);    // until the prizes are known
    segment.Count = AddText(content, {radius - 90, radius * 0.5f, 180, LabelHeight}, "", Letters::Head, Wine);
    _segments.push_back(segment);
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
    isPremium ? _lights->ToPremium() : _lights->ToNormal();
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
}

void WheelController::RollToIndex(int index) {
    _roll.Start(index);
    _won = index;
    _pin->Rest();
    _lights->Roll();
    _hub->Host().SetLocalScale(0.9f);
    Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::WheelOfFortuneSpinning, true);
}

void WheelController::Turn(float degrees) { Rotate(_drum->Host(), -degrees); }

void WheelController::Update() {
    if (!_roll.IsRolling()) return;
    _roll.Advance(Engine::Time::FrameSeconds());
    Turn(_roll.Degrees());
    _pin->Follow(_roll.Degrees());
    if (_roll.IsRolling()) return;
    _pin->Rest();
    _lights->EndRoll();
    _hub->Host().SetLocalScale(1.0f);
    Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::WheelOfFortuneStop, false);
    Pop(_segments[std::size_t(_won)].Icon->Host(), 0.5f);
    OnRollEnd.Raise();
}

}    // namespace UISystem
