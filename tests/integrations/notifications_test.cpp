#include "foundation/util/time_helper.h"
#include "integrations/notification_integration.h"
#include "integrations/service_world.h"
#include "match_rules/records/win_chest.h"

using namespace Client;

namespace {

struct RecordedNotifications : BaseNotificationIntegration {
    std::map<std::string, std::int64_t> Delays;    // by title

    int ScheduleNotification(const std::string& title, const std::string&, std::int64_t seconds, Color,
                             const std::string&) override {
        Delays[title] = seconds;
        return 1;
    }
    void RemoveAllNotification() override { Delays.clear(); }
    void RemoveNotification(int) override {}
    void RequestNotificationAccess() override {}
    void CheckRecevedNotification() override {}
};

}    // namespace

class NotificationsTest : public ServiceWorld {
protected:
    NotificationsTest() {
        Engine::SetWallClock([this] { return Now; });
        Providers::Set::Current().Notifications = Device;
    }
    ~NotificationsTest() override { Engine::SetWallClock({}); }

    DateTime Now = DateTime::At(2026, 5, 17, 12);
    Ref<RecordedNotifications> Device = Make<RecordedNotifications>();
};

TEST_F(NotificationsTest, RemindersKeepTheirTimeAndGoWithTheirChest) {
    const auto chest = Make<Shared::Messages::Models::WinChest>();
    chest->StartTimestamp = TimeHelper::UnixNow();
    chest->UnlockTimeInSeconds = 7200;
    Services->Player->WinChestList.Set({chest});
    const auto notifications = Make<NotificationIntegration>();
    notifications->Start(Services->Player, true);
    EXPECT_EQ(Device->Delays.at("Unlock finished"), 7200);
    EXPECT_EQ(Device->Delays.at("Quests Available"), 10800);
    EXPECT_EQ(Device->Delays.at("New Quests"), 86400);

    Now = Now + TimeSpan::FromSeconds(3600);
    Services->Player->WinChestList.Set({chest});
    EXPECT_EQ(Device->Delays.at("Unlock finished"), 3600);
    EXPECT_EQ(Device->Delays.at("Quests Available"), 7200);
    EXPECT_EQ(Device->Delays.at("New Quests"), 86400) << "counts from the last visit";

    Services->Player->WinChestList.Set(List<Ref<Shared::Messages::Models::WinChest>>::Empty());
    EXPECT_FALSE(Device->Delays.contains("Unlock finished"));
    notifications->Stop();
    EXPECT_TRUE(Device->Delays.empty());
}
