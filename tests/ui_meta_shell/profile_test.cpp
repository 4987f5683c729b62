#include "protocol/messages/profile.h"
#include "common/vocabulary.h"
#include "model/progression/news_feed.h"
#include "protocol/messages/achievements.h"
#include "protocol/messages/auth.h"
#include "ui/framework/windows/fields.h"
#include "ui/meta_shell/popups/alert_window.h"
#include "ui/meta_shell/profile/account_windows.h"
#include "ui/meta_shell/profile/change_windows.h"
#include "ui/meta_shell/profile/profile_window.h"
#include "ui_meta_shell/menu_test.h"

using namespace Shared::Messages;
using Shared::Messages::NewsFeed::Requests::GetProfileFeedResponse;

namespace {

using Profiles = MenuTest;

Ref<Models::ShortPlayerData> CardOf(const char* id) {
    const auto card = Make<Models::ShortPlayerData>();
    card->PlayerId = id;
    card->Nick = "Max";
    card->Avatar = "avatar_2";
    card->Rating = 300;
    card->Stat = nullptr;
    card->Inventory = nullptr;
    return card;
}

TEST_F(Profiles, AnOldCardIsFilledOnceForTheRun) {
    const auto first = Make<UISystem::PlayerProfileDataProvider>(Services->Player);
    const auto second = Make<UISystem::PlayerProfileDataProvider>(Services->Player);
    first->Setup(CardOf("from the first days"));
    second->Setup(CardOf("from the first days"));
    EXPECT_EQ(first->Shown.Balls.size(), 7u);
    EXPECT_EQ(first->Shown.Gears.size(), 6u);
    EXPECT_GT(first->Shown.ProfileViews, 0);
    EXPECT_EQ(first->Shown.PlayerStats, second->Shown.PlayerStats) << "made up anew";
}

TEST_F(Profiles, ANewNameIsSeenAtOnceAndARefusedOneCanBeMended) {
    const auto profile = Make<UISystem::ProfileMenuController>(Services);
    WindowsPool::Instance().ShowWindow(profile, WindowLayer::High);
    profile->ShowOwnProfile(UISystem::ProfileMenuController::ProfileShowSource::mm);
    const auto view = profile->View().As<UISystem::ProfileMenuView>();
    EXPECT_EQ(view->LblName->Written(), "Robin");

    view->BtnChangeName->HandleClick();
    const auto window = Open<UISystem::ChangeNameWindowController>();
    ASSERT_TRUE(window);
    const auto change = window->View().As<UISystem::ChangeNameWindowView>();
    EXPECT_FALSE(change->BtnChange->Enable());
    const auto ask = [&](const char* name) {
        change->NameInputField->SetText("");
        change->NameInputField->Select();
        change->NameInputField->Type(name);
        change->BtnChange->HandleClick();
        const auto alert = Open<UISystem::BaseAlertWindowController>();
        ASSERT_TRUE(alert);
        for (const auto& button : alert->View()->Host().FindAllBelow<UIButton>())
            if (button->Caption && button->Caption->Written() == Game::Vocabulary::CHANGE_LABEL) {
                button->HandleClick();
                break;
            }
        ASSERT_TRUE(Line->Last<NickAvatarRequest>());
        EXPECT_EQ(Line->Last<NickAvatarRequest>()->Nick, name);
        EXPECT_FALSE(change->BtnChange->Enable()) << "while it waits";
    };
    ask("Foul");
    const auto refusal = Make<NickAvatarResponse>();
    refusal->Error = Make<BaseError>();
    Line->Answer(refusal);
    EXPECT_TRUE(window->IsActive());
    EXPECT_TRUE(change->ObjErrorHolder->IsActive());
    EXPECT_TRUE(change->BtnChange->Enable());

    const auto agreement = Make<NickAvatarResponse>();
    agreement->Nick = "Robin";
    Line->Answer(agreement);    // a connection that comes back tells the name too
    EXPECT_TRUE(window->IsActive());

    ask("Marian");
    agreement->Nick = "Marian";
    Services->Player->Nick.Set("Marian");    // as the network task does before
    Line->Answer(agreement);
    EXPECT_FALSE(window->IsActive());
    EXPECT_EQ(view->LblName->Written(), "Marian");
}

TEST_F(Profiles, NewsAreKeptOnceEachAndTheNewestTwenty) {
    Services->Journal->Setup();
    const auto before = Services->Journal->News().size();
    const auto feed = Make<GetProfileFeedResponse>();
    const std::int32_t now = TimeHelper::UnixNow();
    std::vector<Ref<ProfileFeedEvent>> events;
    for (int i = 0; i < 25; ++i) {
        const auto event = Make<ProfileFeedEvent>();
        event->Timestamp = now - i;
        event->TotalEventsCount = i == 0 ? 5 : 1;
        event->PlayerInfo = CardOf("viewer");
        events.push_back(event);
    }
    feed->Events = events;
    Line->Answer(feed);
    Line->Answer(feed);    // the server tells the same again
    const auto& news = Services->Journal->News();
    ASSERT_EQ(before, 0u);
    ASSERT_EQ(news.size(), 20u);
    EXPECT_EQ(news[0]->Message, "5 players have viewed your profile.");
    EXPECT_FALSE(news[0]->PlayerData);
    EXPECT_EQ(news[19]->Timestamp, now - 19);
    EXPECT_TRUE(Services->Journal->HasUnviewedNews().Get());
    Services->Journal->MarkAllMessagesAsViewed();
    Line->Answer(feed);
    EXPECT_FALSE(Services->Journal->HasUnviewedNews().Get()) << "seen news are new again";
}

TEST_F(Profiles, ARefusedDeletionLosesNothing) {
    PlayerStorage::SetString("kept", "yes");
    const auto window = Make<UISystem::DeleteAccountConfirmationController>(Services);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
    const auto view = window->View().As<UISystem::DeleteAccountConfirmationView>();
    for (const auto& [text, isEnough] : {std::pair{"delet", false}, {"deletes", false}, {"DELETE", true}}) {
        view->InputDelete->Select();
        for (int i = 0; i < 10; ++i) view->InputDelete->EraseLast();
        view->InputDelete->Type(text);
        EXPECT_EQ(view->BtnDelete->Enable(), isEnough) << text;
    }
    const auto deleteWith = [&](Ref<BaseError> error, const char* next) {
        UISystem::TapElement(*view, "BtnDelete");
        UISystem::TapElement(*view, next);
        const auto answer = Make<WipePlayerResponse>();
        answer->RequestId = Line->Last<WipePlayerRequest>()->RequestId;
        answer->Error = std::move(error);
        Line->Answer(answer);
    };
    deleteWith(Make<BaseError>(), "InputDelete");
    UISystem::ForgetIfDeleted(*Services, "me");    // the next login
    EXPECT_EQ(PlayerStorage::GetString("kept"), "yes");
    EXPECT_TRUE(window->IsActive());

    deleteWith(nullptr, "BtnCancel");    // the account goes all the same
    EXPECT_FALSE(PlayerStorage::HasKey("kept"));

    PlayerStorage::SetString("kept", "yes");
    UISystem::ExpectDeletion(*Services);    // the answer is lost, and the next login finds somebody new
    UISystem::ForgetIfDeleted(*Services, "somebody else");
    EXPECT_FALSE(PlayerStorage::HasKey("kept"));
}

}    // namespace
