#pragma once

#include "protocol/envelope/base_message.h"

/// Moves the server's clock, to test what happens tomorrow.
namespace Shared::Messages::Testing {

struct WarpTimeRequest : BaseRequest {
    /// The text as a time span; zero when it is none.
    std::optional<TimeSpan> ParseTimeSpan() const;

    FIELDS((TimeSpanString, Text),    // "(-)d.hh:mm:ss"
           (WarpTimeSpan, Computed<&WarpTimeRequest::ParseTimeSpan>))
};
struct WarpTimeResponse : BaseResponse {
    FIELDS((CurrentTimeUTC, DateTime))
};

struct ResetWarpTimeRequest : BaseRequest {};
struct ResetWarpTimeResponse : BaseResponse {
    FIELDS((CurrentTimeUTC, DateTime))
};

}    // namespace Shared::Messages::Testing
