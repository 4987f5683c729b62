#include "foundation/util/time_helper.h"
#include "integrations/notification_integration.h"
#include "integrations/service_world.h"
#include "match_rules/records/win_chest.h"

using namespace Client;

namespace {

struct RecordedReminders : Providers::IReminders {
    std::map<std::string, std::int64_t> Delays;    // by title

    int Schedule(const Providers::Reminder& reminder) override {
        Delays[reminder.Title] = reminder.DelaySeconds;
        return 1;
    }
    void RemoveAll() override { Delays.clear(); }
    void RequestAccess() override {}
    Text OpenedBy() const override { return nullptr; }
};

}    // namespace

class NotificationsTest : public ServiceWorld {
protected:
    NotificationsTest() {
        Engine::SetWallClock([this] { return Now; });
        Providers::Set::Current().Reminders = Reminders;
    }
    ~NotificationsTest() override { Engine::SetWallClock({}); }

    DateTime Now = DateTime::At(2026, 5, 17, 12);
    Ref<RecordedReminders> Reminders = Make<RecordedReminders>();
};

TEST_F(NotificationsTest, RemindersKeepTheirTimeAndGoWithTheirChest) {
    const auto chest = Make<Shared::Messages::Models::WinChest>();
    chest->StartTimestamp = TimeHelper::UnixNow();
    chest->UnlockTimeInSeconds = 7200;
    Services->Player->WinChestList.Set({chest});
    const auto notifications = Make<NotificationIntegration>();
    notifications->Start(Services->Player, nullptr, true);
    EXPECT_EQ(Reminders->Delays.at("Unlock finished"), 7200);
    EXPECT_EQ(Reminders->Delays.at("Quests Available"), 10800);
    EXPECT_EQ(Reminders->Delays.at("New Quests"), 86400);

    Now = Now + TimeSpan::FromSeconds(3600);
    Services->Player->WinChestList.Set({chest});
    EXPECT_EQ(Reminders->Delays.at("Unlock finished"), 3600);
    EXPECT_EQ(Reminders->Delays.at("Quests Available"), 7200);
    EXPECT_EQ(Reminders->Delays.at("New Quests"), 86400) << "counts from the last visit";

    Services->Player->WinChestList.Set(List<Ref<Shared::Messages::Models::WinChest>>::Empty());
    EXPECT_FALSE(Reminders->Delays.contains("Unlock finished"));
    notifications->Stop();
    EXPECT_TRUE(Reminders->Delays.empty());
}
