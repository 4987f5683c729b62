#pragma once

#include "core_loop/services.h"
#include "engine/core/event.h"
#include "ui/framework/generated/fields.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/kit/pieces.h"

namespace Client {
class PlayerData;
}
namespace Shared::Messages::Configs {
struct RoomGame;
}

namespace UISystem {

/// A room's page: its prize, its rules, and the two doors into it.
class RoomView : public UIScrollViewCell {
public:
    ELEMENTS((LblTitle, Label), (LblPrize, Label), (LblWinRating, Label), (LblLoseRating, Label), (LblAudience, Label),
             (LblControl, Label), (LblPins, Label), (BtnPlay, UIButton), (LblBet, Label), (BtnPractice, UIButton))
    void LayOut(SceneObject& root);

    Event<std::int32_t> OnPlayClick, OnPracticePlayClick;    // the room's id

    void Setup(const Shared::Messages::Configs::RoomGame& room, const Client::PlayerData& player);
    void UpdatePageProgress(float progress) override;

private:
    void LayOutFacts(SceneObject& page);
    void ShowPinLayouts(const Shared::Messages::Configs::RoomGame& room);
    void Play(UIButton&) { OnPlayClick.Raise(_roomId); }
    void Practise(UIButton&) { OnPracticePlayClick.Raise(_roomId); }

    Handle<SceneObject> _page, _layouts;
    Handle<Image> _art, _betSign;
    std::int32_t _roomId = 0;
};

}    // namespace UISystem
