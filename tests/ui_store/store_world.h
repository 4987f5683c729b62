#pragma once

#include <random>

#include "engine/ui/label.h"
#include "modules/shop_module.h"
#include "progression/menu_world.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

/// The menu's services with a shop, and a finger.
struct StoreWorld : MenuWorld {
    StoreWorld() {
        Services->Shop = Make<Client::ShopModule>(Services->Network);
        Services->Shop->CheckShop();
        Run(0.1f);
    }

    Server::Player& OnServer() { return *Line->World.Players.Find(Services->Player->PlayerId.Get()); }

    /// False when the element is not there, hidden or covered.
    static bool Tap(const Ref<BaseController>& window, std::string_view element) {
        try {
            UISystem::TapElement(*window->View(), element);
            return true;
        } catch (const std::logic_error&) {
            return false;
        }
    }

    /// What is written on an element.
    static std::string Says(const Ref<BaseController>& window, std::string_view element) {
        UISystem::Fields fields;
        window->View()->Describe(fields);
        return fields[element].Object()->FindBelow<Engine::Label>()->Written();
    }
};
