#include "ui/meta_shell/home/chest_reward.h"

#include "core_loop/player/player_data.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/store/chests/chest_open_window.h"

namespace UISystem {

Ref<ChestOpenWindowController> OpenGivenChest(const Ref<Client::Services>& services,
                                              const Ref<Shared::Messages::Entities::BaseEntity>& reward,
                                              const char* source) {
    const auto chest = reward.As<Shared::Messages::Entities::ChestItem>();
    if (!chest) return nullptr;
    const auto window = Make<ChestOpenWindowController>(services, chest);
    const auto stats = services->Player->Stats.Get();
    window->AnalyticData = {{"chest_order", stats ? stats->ChestOrder : 0},
                            {"chest_source", source},
                            {"chest_template_id", chest->TemplateId}};
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
    return window;
}

}    // namespace UISystem
