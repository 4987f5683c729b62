/*
 * Gives messages their log text and their category, and describes the envelope types to the record
 * system. Both the text and the category rest on the runtime type, so they work through a
 * reference to BaseMessage.
 */
#include "protocol/envelope/base_message.h"

#include <string_view>

#include "engine/core/log.h"
#include "engine/core/type_name.h"

namespace Shared::Messages {

// The typeid of *this names the derived kind, so subclasses need no version of their own.
std::string BaseMessage::ToString() const {
    return Engine::Join("[REQ:", RequestId, " Type: ", TypeName(typeid(*this)), "]");
}

// Shows the error in place of the request id, and copes with an answer that has none.
std::string ErrorResponse::ToString() const {
    if (!Error) return "ErrorResponse: no error";
    return Engine::Join("ErrorResponse: ", Error->Type, " - ", Error->Message);
}

// The table goes first, then the suffix decides: PlayerStateRequest is Meta, PlayerStateResponse
// None. Names are compared as text, so a renamed struct needs its entry renamed too.
MessageCategory CategoryOf(const BaseMessage& message) {
    static constexpr struct {
        std::string_view Kind;
        MessageCategory Category;
    } exceptions[] = {
        {"AuthMessageRequest", MessageCategory::Auth},
        {"StartMatchRequest", MessageCategory::Match},
        {"MatchSyncRequest", MessageCategory::Match},
        {"AddPlayerTurnRequest", MessageCategory::Match},
        {"OpponentReplayRequest", MessageCategory::Match},
        {"LeaveMatchRequest", MessageCategory::Match},
        {"MatchCompleted", MessageCategory::Match},
        {"HandleLoginRequest", MessageCategory::None},
        {"CheatWinChestResponse", MessageCategory::Meta},
        {"CheatDateOfJoinResponse", MessageCategory::Meta},
        {"CheatLastOfferTimerResponse", MessageCategory::Meta},
        {"CheatAfterBuyOfferResponse", MessageCategory::Meta},
    };
    const std::string_view kind = ShortTypeName(typeid(message));
    for (const auto& exception : exceptions)
        if (exception.Kind == kind) return exception.Category;
    return kind.ends_with("Request") ? MessageCategory::Meta : MessageCategory::None;
}

}    // namespace Shared::Messages

using namespace Shared::Messages;
using namespace Shared::Messages::Testing;
RECORDS((BaseError), (BaseMessage), (BaseRequest, BaseMessage), (BaseResponse, BaseMessage),
        (DeltaResponse, BaseResponse), (ErrorResponse, BaseResponse), (BaseReproduceContext),
        (StartMatchReproduceContext, BaseReproduceContext), (AuthorizationReproduceContext, BaseReproduceContext))
UNION(BaseReproduceContext, (0, BaseReproduceContext), (1, StartMatchReproduceContext),
      (2, AuthorizationReproduceContext))
