/*
 * Decides whether the player has to accept the terms first, and tells the rest of the game when it
 * may go on. HandleGdpr reads the stored consent, looks up the country unless the settings ignore
 * it, and then either confirms or loads the hall and shows the consent window, whose accept button
 * stores the consent and confirms. Both ways lead to Confirm, which runs the actions collected by
 * WhenConfirmed and then the callback given to HandleGdpr.
 */
#include "integrations/consent/user_consent_manager.h"

#include <cstdlib>

#include "common/constants.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/platform/web_request.h"
#include "engine/scene/catalogue.h"
#include "engine/scene/delay.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/project_configuration.h"
#include "integrations/consent/consent_window.h"
#include "ui/framework/windows/root_panel.h"
#include "ui/framework/windows/windows_pool.h"

namespace Client {

/// Members are named as the service names them.
struct IpApiData : Record {
    FIELDS((country_code, Text))
};

namespace {

// HandleGdpr waits for the lookup before anything else happens, so it gets one second at most.
constexpr double LookupSeconds = 1;

/// "de_AT.UTF-8" is "de-AT".
std::string DeviceLanguage() {
    // Without LANG, or with a name whose third character is no underscore, such as "C.UTF-8", the
    // result is "en-US".
    const char* locale = std::getenv("LANG");
    const std::string name = locale ? locale : "";
    return name.size() >= 5 && name[2] == '_' ? name.substr(0, 2) + "-" + name.substr(3, 2) : "en-US";
}

/// Where the player is, or empty when nobody knows.
Task<std::string> GetCountry() {
    const Text& address = ProjectConfiguration::Instance().StaticData->CountryAddress;
    if (address.IsBlank()) co_return std::string();
    const auto asked = Engine::Ask(WebRequest::Get(*address, LookupSeconds));
    const std::shared_ptr<WebCall> call = co_await asked;
    // A failed call ends like an unreadable answer, with an empty code. The settings take that as
    // a country where the question has to be asked.
    if (!call->IsSuccess()) co_return std::string();
    try {
        const auto data = Engine::FromJson<IpApiData>(call->Body(), Engine::UnknownKeys::Skip);
        co_return data->country_code.OrEmpty();
    } catch (const std::exception& error) {
        LogWarning("consent", "the player's country cannot be read: ", error.what());
    }
    co_return std::string();
}

// A missing asset is logged and replaced by an empty object, so both members can be used without a
// null test. Missing window texts are noticed only in ShowGdprScreen.
template <class T>
Ref<T> LoadOrEmpty(const char* name) {
    const Ref<T> asset = Engine::Catalogue::Load<T>(name);
    if (!asset) LogError("consent", name, " is missing");
    return asset ? asset : Make<T>();
}

}    // namespace

UserConsentManager& UserConsentManager::Instance() { return Runtime::Current().Part<UserConsentManager>(); }

UserConsentManager::UserConsentManager()
    : _userConsentSettings(LoadOrEmpty<UserConsentSettings>("UserConsentSettings")),
      _userConsentLocalization(LoadOrEmpty<UserConsentLocalization>("UserConsentLocalization")) {
    LogInfo("consent", "[gdpr flow] 1.0 version initialized!");
}

// The callback is taken by value because it must outlast the waits below; a reference could be
// gone when the coroutine resumes.
Task<> UserConsentManager::HandleGdpr(Callback<> onConfirmed) {
    _hasUserConsent = PlayerStorage::GetInt(PlayerPrefsConsentKey) > 0;
    bool isRequired = _userConsentSettings->ignoreCountry;
    if (!isRequired) {
        const Task<std::string> lookup = GetCountry();
        const std::string country = co_await lookup;
        isRequired = _userConsentSettings->IsRequiredToShowForCountryCode(country);
    }
    if (isRequired && !_hasUserConsent) {
        // The first scene is empty: the player is welcomed in the hall, which goes with that scene.
        const auto hall = Scenes::LoadAdditive(Game::Constants::MAIN_MENU_VISUAL_SCENE_NAME);
        // Gives control back between the checks, so that the scene can go on loading.
        while (!hall->IsDone()) {
            const Task<> nextFrame = Delay(0);
            co_await nextFrame;
        }
        ShowGdprScreen(onConfirmed);
        co_return;
    }
    // Reached when nothing is required or consent was given earlier. Where nothing is required,
    // consent is stored only if the settings say so; otherwise the game goes on with
    // HasUserConsent as it was read.
    if (!isRequired && _userConsentSettings->setConsentEvenIfNotShown) SetConsent();
    Confirm(onConfirmed);
}

// HandleGdpr takes any stored number above 0 as consent, so the 1 is recognised at the next start.
void UserConsentManager::SetConsent() {
    PlayerStorage::SetInt(PlayerPrefsConsentKey, 1, true);
    _hasUserConsent = true;
}

// Once confirmed, the action runs within this call; before that it is kept until Confirm.
void UserConsentManager::WhenConfirmed(const Callback<>& action) {
    _isConfirmed ? action() : _confirmed.Attach(action);
}

// The flag is set before the raise, so an action that calls WhenConfirmed itself is served at once
// and not added to a list that is about to be cleared. Clearing also keeps the collected actions
// from running a second time.
void UserConsentManager::Confirm(const Callback<>& onConfirmed) {
    _isConfirmed = true;
    _confirmed.Raise();
    _confirmed.Clear();
    onConfirmed();
}

void UserConsentManager::ShowGdprScreen(const Callback<>& onConfirmed) {
    // Without texts there is nothing the player could agree to. The start ends here and
    // onConfirmed is not called.
    if (_userConsentLocalization->localizations.OrEmpty().empty())
        return Runtime::Current().GiveUp("the consent window has no texts: UserConsentLocalization.json");
    if (!WindowsPool::Instance().RootPanel()) UISystem::CreateRootPanel();    // the first scene has none of its own
    const ConfigurationData& addresses = *ProjectConfiguration::Instance().StaticData;
    const auto window = Make<GDPRWindowController>(_userConsentLocalization->GetLocalization(DeviceLanguage()),
                                                   addresses.TermsPage, addresses.PrivacyPage);
    // Attached before the window is shown, with its own copy of the callback, as the player may
    // answer long after HandleGdpr has ended. Consent is stored first, so the confirmed actions
    // already find HasUserConsent true.
    window->OnAccept.Attach(Bind(this, [this, onConfirmed] {
        SetConsent();
        Confirm(onConfirmed);
    }));
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
}

}    // namespace Client

RECORDS((Client::IpApiData))
