#pragma once

#include "engine/core/event.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/pieces.h"

namespace Client {
class PlayerData;
}
namespace UISystem {
class TooltipButton;
}
namespace Shared::Messages::Configs {
struct RoomGame;
}

namespace UISystem {

/// A room's page: its prize, its rules, and the two doors into it.
class RoomView : public UIScrollViewCell {
public:
    ELEMENTS((LblTitle, Label), (LblPrize, Label), (LblWinRating, Label), (LblLoseRating, Label), (LblAudience, Label),
             (LblControl, Label), (LblPins, Label), (BtnPlay, UIButton), (LblBet, Label), (LblEnterRating, Label),
             (BtnPractice, UIButton), (LblPracticeHint, Label), (BtnDebugPractice, UIButton))
    void LayOut(SceneObject& root);

    // With the room's id.
    Event<std::int32_t> OnPlayClick, OnPracticePlayClick, OnDebugPracticePlayClick;
    Event<std::int32_t, const char*> OnExplained;    // and what was asked about: "audience", "control" or "pins"

    void Setup(const Shared::Messages::Configs::RoomGame& room, const Client::PlayerData& player,
               bool isAnyPracticeViewed);
    void UpdatePageProgress(float progress) override;

private:
    using RoomGame = Shared::Messages::Configs::RoomGame;

    void LayOutFacts(SceneObject& page);
    void LayOutButtons(SceneObject& page);
    Ref<TooltipButton> AddHelp(SceneObject& page, Vector2 middle, const char* subject);
    void ShowHall(bool isOpen);
    void ShowDoors(const RoomGame& room, bool isOpen, bool hasSecondRoom, bool isAnyPracticeViewed);
    void ShowAudience(const RoomGame& room, float charisma);
    void ShowPinLayouts(const RoomGame& room);
    void Play(UIButton&) { OnPlayClick.Raise(_roomId); }
    void Practise(UIButton&) { OnPracticePlayClick.Raise(_roomId); }
    void PractiseForTesting(UIButton&) { OnDebugPracticePlayClick.Raise(_roomId); }

    Handle<SceneObject> _page, _header, _layouts, _prizeLight, _payDoor, _ratingDoor, _newPractice;
    Handle<Engine::Plate> _panel;
    Handle<TooltipButton> _audienceHelp;
    std::int32_t _roomId = 0;
};

}    // namespace UISystem
