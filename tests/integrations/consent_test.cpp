#include "integrations/consent/consent_window.h"

#include "integrations/consent/user_consent_manager.h"
#include "integrations/service_world.h"
#include "support/whole_game.h"

using namespace Client;

class ConsentTest : public ServiceWorld {
protected:
    Ref<GDPRWindowController> Open() const {
        return WindowsPool::Instance().GetActiveController<GDPRWindowController>();
    }
};

TEST_F(ConsentTest, IsAskedOnceAndNothingGoesOnBefore) {
    int confirmed = 0;
    Services->Integrations->OnEndCheckingPolicy.Attach(Bind([&] { ++confirmed; }));
    Services->Integrations->StartInitProcess();
    Game.RunFor(0.5f);
    ASSERT_TRUE(Open());
    EXPECT_EQ(confirmed, 0);
    EXPECT_FALSE(Services->Integrations->IsPersonalAdAllowed());

    const auto view = Open()->View().As<GDPRWindowView>();
    view->BtnAccept->Command().HandleClick(*view->BtnAccept);
    EXPECT_EQ(confirmed, 1);
    EXPECT_TRUE(Services->Integrations->IsPersonalAdAllowed());
    EXPECT_FALSE(Open());

    Services->Integrations->StartInitProcess();    // as at the next start
    Game.RunFor(0.5f);
    EXPECT_FALSE(Open());
    EXPECT_EQ(confirmed, 2);
}

TEST_F(ConsentTest, PlayersDataIsNotForSaleUnlessTheySaySo) {
    EXPECT_FALSE(Services->Integrations->IsCCPAAllowed());
    EXPECT_TRUE(Ads->MayNotSell);
    Services->Integrations->SetCCPAAllowed(true);
    EXPECT_FALSE(Ads->MayNotSell);
    EXPECT_TRUE(Make<GameIntegrationManager>()->IsCCPAAllowed()) << "kept for the next start";
}

TEST_F(ConsentTest, SpeaksTheDevicesLanguageOrItsNearest) {
    const auto texts = Make<UserConsentLocalization>();
    texts->localizations = List<Ref<UserConsentLanguage>>::Empty();
    for (const char* iso : {"en-US", "es-ES", "fr-FR"}) {
        const auto language = Make<UserConsentLanguage>();
        language->languageIso = iso;
        texts->localizations.Add(language);
    }
    EXPECT_EQ(texts->GetLocalization("es-MX")->languageIso, "es-ES");
    EXPECT_EQ(texts->GetLocalization("ja-JP")->languageIso, "en-US");
    EXPECT_EQ(BreakLongName("POLITIQUE DE VIE PRIVÉE"), "POLITIQUE DE VIE\nPRIVÉE");
    EXPECT_EQ(BreakLongName("PRIVACY POLICY"), "PRIVACY POLICY");
}

TEST_F(ConsentTest, TheNamesOfTheTermsStayOnTheirButtonsInEveryLanguage) {
    const auto texts = Engine::Catalogue::Load<UserConsentLocalization>("UserConsentLocalization");
    ASSERT_TRUE(texts);
    for (const auto& language : texts->localizations) {
        WindowsPool::Instance().ShowWindow(Make<GDPRWindowController>(language, "", ""), WindowLayer::Blocker);
        Game.RunFor(0.5f);
        const auto view = Open()->View().As<GDPRWindowView>();
        for (const auto& button : {view->BtnTerms, view->BtnPrivacy}) {
            const float height = Rectangle::On(button->Host())->Height();
            EXPECT_LT(button->Caption->LettersArea().Height(), 0.9f * height) << button->Caption->Written();
        }
        WindowsPool::Instance().HideWindow(Open());
        Game.RunFor(0.5f);
    }
}

TEST_F(WholeGame, ANewPlayerAcceptsTheTermsBeforeHeGetsToTheMenu) {
    PlayerStorage::DeleteKey(UserConsentManager::PlayerPrefsConsentKey);
    ProjectConfiguration::Instance().StaticData->IsTutorialOn = false;
    Start();
    const auto window = WaitForWindow<GDPRWindowController>();
    ASSERT_TRUE(window);
    Running.RunFor(5, 0.1f);
    EXPECT_EQ(Loop->CurrentStateType(), State::Init);
    Tap(*window, "BtnAccept");
    EXPECT_TRUE(WaitForState(State::MainMenu));
}
