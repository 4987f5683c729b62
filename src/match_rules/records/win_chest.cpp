#include "match_rules/records/win_chest.h"

#include <cmath>

#include "engine/math/whole.h"

namespace Shared::Messages::Models {

std::optional<int32_t> WinChest::OpenDate() const {
    if (!StartTimestamp) return std::nullopt;
    return ToWhole<int32_t>(static_cast<double>(*StartTimestamp) + UnlockTimeInSeconds);
}

bool WinChest::Opened(int32_t currentTime) const {
    const auto date = OpenDate();
    return State == WinChests::Template::WinChestState::UnlockStarted && date && currentTime >= *date;
}

uint64_t WinChest::GetUnlockPrice(int32_t currentTime) const {
    if (!StartTimestamp) return ToWhole<uint64_t>(OpenPrice);

    if (ChestUnlockTimeInSeconds == 0) return 0;

    const int64_t fullTime = ChestUnlockTimeInSeconds;
    const int64_t elapsed = currentTime + fullTime - UnlockTimeInSeconds - *StartTimestamp;
    const float left = 1 - static_cast<float>(elapsed) / static_cast<float>(fullTime);
    return ToWhole<uint64_t>(std::round(double{left * OpenPrice}));    // below nothing is nothing
}

}    // namespace Shared::Messages::Models

using namespace Shared::Messages::Models;

RECORDS((WinChest), (ExtraWinChest), (MainMenuChest))
