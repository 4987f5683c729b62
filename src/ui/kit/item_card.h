#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ui/kit/pieces.h"

namespace Kit {

/// A ball, a piece of gear or a sum, as it lies in chests, offers and collections. Any size; drawn for 312 × 362.
class ItemCard : public BaseView {
public:
    struct Content {
        std::string_view Picture;
        Tone Rarity = Grey;
        std::string Name, Kind;    // "Thunderclap", "POWER"
        int Level = 0;             // 0: neither level nor bar
        float Progress = 0;        // to the next level
        std::string Cards;         // "3/8", on the bar
        std::string Amount;        // of money, or "x12"; instead of level and bar
        bool IsNew = false, CanUpgrade = false;
    };

    Handle<FaceButton> BtnCard;

    static Ref<ItemCard> Add(SceneObject& parent, Box box);
    void Show(const Content& content);

private:
    void LayOutPicture(float scale, Vector2 size);
    void LayOutLevel(float scale, Vector2 size);

    Handle<Image> _picture;
    Handle<Engine::Label> _name, _kind, _level, _amount;
    Handle<Plate> _levelPlate;
    Handle<UIProgressBarView> _bar;
    Handle<SceneObject> _new, _upgrade;
};

/// One of several prizes of an offer, a quest or a league.
struct Prize {
    std::string_view Picture;
    std::string Amount;
    Tone Rarity = Gold;
};
/// Side by side, as large as the area's height allows; they replace those that it showed before. What is left of its
/// width lies beside them: half of it on each side, or all behind them.
void ShowPrizes(SceneObject& area, const std::vector<Prize>& prizes,
                Engine::TextAlign align = Engine::TextAlign::Center);

}    // namespace Kit
