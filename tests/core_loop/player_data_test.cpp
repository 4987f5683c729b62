/*
 * Checks what the player's data makes of the components a server sends, and how older stored
 * progress is converted. Most tests hand whole components to UpdateComponents and then ask for
 * what is derived from them: the offer whose turn it is, a newly opened room, the towers not yet
 * looked at. The last test goes through PlayerStorage and Migration instead.
 */
#include "player/player_data.h"

#include <gtest/gtest.h>

#include "core_loop/states/migration.h"
#include "foundation/config/player_storage.h"
#include "model/entities/offers.h"
#include "model/progression/fame.h"
#include "support/temporary_folder.h"

using namespace Client;
using namespace Shared::Messages;
using namespace Shared::Messages::Models;

namespace {

class PlayerDataTest : public testing::Test {
protected:
    // Sends a new component with just these offers, so an offer that is not among the ids is no
    // longer running afterwards.
    void RunOffers(const std::vector<Text>& ids) {
        const auto offers = Make<PlayerSharedSpecialOffers>();
        for (const Text& id : ids) {
            const auto offer = Make<Entities::SpecialOfferGroupEntity>();
            offer->Id = id;
            offers->Running.Add(offer);
        }
        _player->UpdateComponents({offers});
    }

    // Declared before the player, so the folder is there first and is removed last.
    const TemporaryFolder _folder;
    const Ref<PlayerData> _player = Make<PlayerData>();
};

TEST_F(PlayerDataTest, OffersTakeTurnsAndGoWithTheirTime) {
    EXPECT_EQ(_player->SpecialOffersData.GetActiveOfferId(), "");
    RunOffers({"A", "B", "C"});
    EXPECT_EQ(_player->SpecialOffersData.GetActiveOfferId(), "A");
    _player->SpecialOffersData.RotateOffers();
    EXPECT_EQ(_player->SpecialOffersData.GetActiveOfferId(), "B");
    RunOffers({"C", "D"});
    // B had the turn but has run out, so the turn goes to C, the first offer that still runs. An
    // offer that stays in the list does not keep its old place in the round.
    EXPECT_EQ(_player->SpecialOffersData.GetActiveOfferId(), "C");
    _player->SpecialOffersData.RotateOffers();
    EXPECT_EQ(_player->SpecialOffersData.GetActiveOfferId(), "D");
    RunOffers({});
    EXPECT_FALSE(_player->SpecialOffersData.HasAnyOfferToShow());
    EXPECT_EQ(_player->SpecialOffersData.GetActiveOfferId(), "");
}

TEST_F(PlayerDataTest, ARoomIsAnnouncedOnceWhateverTheServerTellsInBetween) {
    const auto open = [&](std::int32_t room) {
        const auto rooms = Make<PlayerSharedRooms>();
        rooms->LastUnlockedRoomId = room;
        _player->UpdateComponents({rooms});
    };
    open(1);
    EXPECT_EQ(_player->TakeNewRoom(), 0) << "no match has been played";
    // From here room 1 is the one to compare with; before this call no room counts as new.
    _player->RememberBeforeMatch();
    open(2);
    open(2);                            // a login
    _player->SetLastPlayerRoomId(1);    // the last turn's answer, once more on the new line
    // Room 2 came twice and was followed by the older 1, yet it is still announced. Taking it uses
    // it up, so the next call gives 0.
    EXPECT_EQ(_player->TakeNewRoom(), 2);
    EXPECT_EQ(_player->TakeNewRoom(), 0);
}

TEST_F(PlayerDataTest, TowersAreNewUntilLookedAtOrPlayed) {
    EXPECT_TRUE(_player->GetUnviewedActivities().empty());
    const auto level = Make<Fame::FameLevelProgress>();
    for (const char* id : {"locked", "played", "new", "newer"}) {
        const auto step = Make<Fame::FameStepProgress>();
        step->FameStep = id;
        step->Unlocked = std::string(id) != "locked";
        // Progress on a level is what makes a tower count as played. It is unlocked like the two
        // new ones, yet is not listed with them.
        if (std::string(id) == "played") step->LevelProgress = {Make<Fame::PVELevelProgress>()};
        level->FameStepProgresses.Edit().push_back(step);
    }
    const auto fame = Make<PlayerSharedFameInfo>();
    fame->Progress = {level};
    _player->UpdateComponents({fame});
    EXPECT_EQ(_player->GetUnviewedActivities(), (std::vector<Text>{"new", "newer"}));

    int calls = 0;
    // The count runs over the binding and both markings. The second marking of the same tower
    // changes nothing and so must not tell the listeners again.
    _player->FameInfo.Bind(Bind([&](const Ref<PlayerSharedFameInfo>&) { ++calls; }), true);
    _player->MarkPVEActivityViewed("new");
    _player->MarkPVEActivityViewed("new");
    EXPECT_EQ(calls, 1);    // the badges count anew, once
    EXPECT_EQ(_player->GetUnviewedActivities(), std::vector<Text>{"newer"});
}

TEST_F(PlayerDataTest, StoredProgressIsBroughtToThePresentForm) {
    // The same step name may or may not be converted, depending on the version: Eight becomes Last
    // from version 3 but stays as it is in version 4. The context stage moves from 2 to 3 even in
    // version 4, while 1 is kept. An empty or unknown step is left alone.
    const struct {
        int Version;
        bool IsNew;
        const char *Step, *StepAfter;
        int Context, ContextAfter;    // how far the second small tutorial is
    } cases[] = {
        {0, true, "", "", 0, 0},
        {3, false, "Eight", "Last", 0, 0},
        {1, false, "Fifth", "Fourth", 0, 3},
        {4, false, "Eight", "Eight", 2, 3},
        {4, false, "", "", 1, 1},
        {0, true, "nonsense", "nonsense", 0, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.Version << " " << c.Step);
        // Each case writes all three keys, because the migration of the case before has changed
        // them.
        PlayerStorage::SetInt("DATA_VERSION", c.Version);
        PlayerStorage::SetString("LastTutorialStep", c.Step);
        PlayerStorage::SetInt("CONTEXT_TUTORIAL_CURRENT_STAGE_2", c.Context);
        Migration(c.IsNew, nullptr).TryMakeMigration();
        EXPECT_TRUE(Migration::IsMigrationDone());
        EXPECT_EQ(PlayerStorage::GetString("LastTutorialStep"), c.StepAfter);
        EXPECT_EQ(PlayerStorage::GetInt("CONTEXT_TUTORIAL_CURRENT_STAGE_2"), c.ContextAfter);
    }
}

}    // namespace
