/*
 * Finds what a spinner can drop in one room and lists the records of tickets, templates, config
 * and messages with their bases.
 */
#include "model/economy/wheel_of_fortune.h"

namespace Shared::Messages::WheelOfFortune {

// The reference points into this template, so the template has to outlive its use.
const List<Ref<SpinnerTemplate::SpinnerDropTable>>& SpinnerTemplate::GetDropTableByRoom(int32_t room) const {
    for (const auto& table : ItemsDropTable) {
        if (table->Room != room) continue;
        // The first row of the room decides: if its table fails this test the search ends in the
        // error, even when a later row has the same room.
        if (table->ItemsDropTable.Has()) return table->ItemsDropTable;
        break;
    }
    throw Error("Spinner droptable not found for " + std::to_string(room));
}

}    // namespace Shared::Messages::WheelOfFortune

using namespace Shared::Messages;
using namespace Shared::Messages::WheelOfFortune;
using namespace Shared::Messages::WheelOfFortune::Config;
using namespace Shared::Messages::WheelOfFortune::Requests;
RECORDS((SpinTicket), (PlayerSharedWheelOfFortuneTickets, Models::IPlayerSharedComponent),
        (SpinnerTemplate::SpinnerDropTable), (SpinnerTemplate::RoomSpinnerDropTable), (SpinnerTemplate),
        (WheelOfFortuneConfig, Configs::BaseConfig), (GetSpinnerItemsRequest, BaseRequest),
        (GetSpinnerItemsResponse, BaseResponse), (BuySpinnerTicketRequest, BaseRequest),
        (BuySpinnerTicketResponse, DeltaResponse), (SpinSpinnerRequest, BaseRequest),
        (SpinSpinnerResponse, DeltaResponse))
