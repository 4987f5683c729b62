#pragma once

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/light.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/tones.h"
#include "ui/store/store/chest_stats.h"
#include "ui/store/store/shop_item_cell.h"

namespace Client {
struct Services;
}

namespace UISystem {

class ShopBuyWindowView : public BaseView {
public:
    ELEMENTS((LblTitle, Engine::Label), (BtnClose, UIButton), (ImgItem, Engine::Image), (LblSubtitle, Engine::Label),
             (LblCount, Engine::Label), (BtnBuy, UIButton), (ObjUnlockPanel, SceneObject),
             (LblUnlockTime, Engine::Label), (ObjClock, SceneObject), (ObjRunning, SceneObject),
             (BtnStartUnlocking, UIButton), (BtnAlreadyInProgress, UIButton), (BtnOpenNow, UIButton),
             (LblOpenPrice, Engine::Label), (BtnWatchAd, UIButton))
    void LayOut(SceneObject& root);

    Handle<ChestStats> Stats;
    SceneObject& Panel() const { return _panel->Host(); }

    enum class Purpose { Buy, Look, Unlock };
    void SetPurpose(Purpose purpose);    // what stands below the contents
    /// Picture, name and contents of any kind of item.
    void ShowItem(const Client::Services& services, const Ref<ItemCardData::BaseEntityTemplate>& itemTemplate,
                  std::int32_t count, std::int32_t roomId);

private:
    Handle<Engine::Plate> _panel, _stage;
    Handle<Engine::Rays> _rays;
    Handle<Engine::Glow> _glow;

    void Dress(const Kit::WindowKind& kind, Color edge, Color rays, Color glow);
    void LayOutUnlocking(SceneObject& panel);
    void ShowLook(const Text& title, const std::string& icon, const std::string& count);
};

}    // namespace UISystem
