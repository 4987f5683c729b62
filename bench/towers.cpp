// How often each tower is won by an average bowler, and by a beginner:
//     bench_towers [times] [tower…]

#include <cstdio>
#include <cstdlib>

#include "model/configs/match/pve_levels.h"
#include "pve_tutorial/tower_world.h"

namespace {

using Style = Game::ScriptedBowler::Style;

// Like those whose matches were recorded.
constexpr Style Beginner{.LeastPull = 0.62f, .MostPull = 0.86f, .Carelessness = 0.02f};
constexpr Style Average{.LeastPull = 0.68f, .MostPull = 0.82f, .Carelessness = 0.015f};

class Campaign : public TowerWorld {
public:
    int CountWins(const PVELevel& tower, int times, const Style& manner) {
        Bowler->Manner = manner;
        int wins = 0;
        for (int i = 0; i < times; ++i) wins += IsWon(tower);
        return wins;
    }

private:
    void TestBody() override {}

    bool IsWon(const PVELevel& tower) {
        constexpr float Frame = 0.02f, FrameBetweenThrows = 0.25f;
        Start(Make<PVELevel>(tower));
        while (Match->CurrentStateType() != InGameState::End) Advance(Turn() ? Frame : FrameBetweenThrows);
        const bool isWon = !Match->Rules->IsFrameFailed();
        Match->Clear();
        return isWon;
    }
};

}    // namespace

int main(int count, char** words) {
    const int times = count > 1 ? std::atoi(words[1]) : 200;
    Campaign campaign;
    const auto config = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::PVELevelConfig>();
    std::puts("tower         average  beginner");
    for (const auto& tower : config->PVELevels) {
        const std::string id = tower->PVELevelId.OrEmpty();
        if (count > 2 && std::find(words + 2, words + count, id) == words + count) continue;
        const auto percent = [&](const Style& manner) {
            return 100.0 * campaign.CountWins(*tower, times, manner) / times;
        };
        const double average = percent(Average), beginner = percent(Beginner);
        std::printf("%-12s %6.1f %% %7.1f %%\n", id.c_str(), average, beginner);
        std::fflush(stdout);
    }
}
