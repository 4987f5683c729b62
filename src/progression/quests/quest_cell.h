#pragma once

#include <array>
#include <string>

#include "engine/render/picture.h"
#include "engine/ui/label.h"
#include "engine/ui/plate.h"
#include "ui/framework/controls/progress_bar_view.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/face_button.h"

namespace UISystem {

/// One quest: golden while its reward waits, under a veil once it has been taken.
class QuestCell : public UIScrollViewCell {
public:
    ELEMENTS((LblTitle, Engine::Label), (LblDescription, Engine::Label), (Bar, UIProgressBarView),
             (LblStatus, Engine::Label), (BtnCollect, UIButton), (ObjShine, SceneObject), (ObjCollected, SceneObject),
             (LblRewards, std::vector<Engine::Label>), (ImgRewards, std::vector<Engine::Image>))
    void LayOut(SceneObject& root);

    struct RewardData {
        std::int32_t Count = 0;
        Ref<Sprite> Icon;
    };
    struct Content {
        Text QuestId;
        std::string Title, Description;
        std::int64_t CurrentValue = 0, TargetValue = 0;
        std::array<RewardData, 2> Rewards;
        bool IsComplete = false, IsCollected = false;
        bool IsWaiting = false;    // for the server: nothing can be collected
    };
    void Setup(const Content& content);
    const Text& QuestId() const { return _questId; }
    void CheckQuestVisibility();    // tells that it is seen, if it is

    Event<const Text&> OnQuestCollect;    // the quest's id, as with the next
    Event<const Text&> OnQuestViewed;

    void OnActivated() override;

private:
    void HandleCollectClicked(UIButton&);
    void HandleVisibilityChanged(UIScrollViewCell&) { CheckQuestVisibility(); }

    Text _questId = "";
    Handle<Engine::Plate> _ground;
};

}    // namespace UISystem
