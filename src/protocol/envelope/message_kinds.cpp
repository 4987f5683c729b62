/*
 * Ties each concrete message kind to the number that stands for it outside the program. The union
 * at the end pairs keys with types under BaseMessage; the declarations before it only make the
 * type names known, grouped by namespace, and the using directives let the union write them
 * unqualified. BaseMessage and ErrorResponse come from the included header and so need no
 * declaration here. A new kind takes two steps: a declaration in its own namespace and a pair with
 * an unused key, 166 being the first above the highest.
 */
#include "protocol/envelope/base_message.h"

// Declared only: this file knows the kinds by name, whatever headers their members need.
struct GetPlayerShopRequest;
// This group stands at global scope, as a declaration must sit in the very namespace of the
// definition. In another one it would introduce a second type of the same name that is never
// defined. GetPlayerShopRequest shows how close the two can be: its answer, GetPlayerShopResponse,
// lives in Shared::Messages.
struct GetPlayerTokensRequest;
struct GetPlayerTokensResponse;
// Key 140. The name ends in Request, yet CategoryOf lists it as an exception and gives None
// instead of Meta.
struct HandleLoginRequest;
namespace Shared::Messages {
// Key 1, and the only kind that CategoryOf puts under Auth. Its answer, key 2, gets None.
struct AuthMessageRequest;
struct AuthMessageResponse;
// CategoryOf knows the match requests by their bare struct names. If this one were renamed without
// its entry in that table, it would quietly turn from Match into Meta.
struct StartMatchRequest;
struct StartMatchResponse;
struct PlayerStateRequest;
struct PlayerStateResponse;
struct MatchSyncRequest;
struct MatchSyncResponse;
// Key 9, and key 10 is a request again. Whether a key is odd or even therefore does not tell
// requests from answers.
struct AddPlayerTurnRequest;
struct OpponentReplayRequest;
struct OpponentReplayResponse;
// Key 12. It has neither suffix, so without its entry in CategoryOf it would be None rather than
// Match.
struct MatchCompleted;
struct ViewRoomRequest;
struct ViewRoomResponse;
struct PlayerAttributesRequest;
struct PlayerAttributesResponse;
struct WipePlayerRequest;
struct WipePlayerResponse;
struct CheatRatingRequest;
struct CheatRatingResponse;
struct CheatSilverRequest;
struct CheatSilverResponse;
struct ConfigAnnounceRequest;
struct ConfigAnnounceResponse;
struct ConfigListRequest;
struct ConfigListResponse;
// Key 39, while its request has 46. An answer's key need not follow that of its request; RequestId
// is what pairs the two messages.
struct GetPlayerShopResponse;
struct GetQuestRewardRequest;
struct GetQuestRewardResponse;
struct CheckQuestsRequest;
struct CheckQuestsResponse;
struct GetQuestsRequest;
struct GetQuestsResponse;
struct LeaveMatchRequest;
struct LeaveMatchResponse;
struct NickAvatarRequest;
struct NickAvatarResponse;
struct SetPlayerSourceRequest;
struct SetPlayerSourceResponse;
struct CheatGoldRequest;
struct CheatGoldResponse;
struct CheatFamePointsRequest;
struct CheatFamePointsResponse;
struct CheatFollowersRequest;
struct CheatFollowersResponse;
struct CheatWinChestRequest;
// By its suffix this would be None, but the table in CategoryOf makes it Meta. Cheat answers
// without an entry, such as CheatGoldResponse, stay None.
struct CheatWinChestResponse;
struct CheatRewardPointsRequest;
struct CheatRewardPointsResponse;
struct CheatSpecialOffersTierRequest;
struct CheatSpecialOffersTierResponse;
// Key 96. Like AdPlacementRewardReceivedResponse, key 141, it has no request of the same name in
// the union.
struct QuestsChangedIndirectResponse;
struct CheatRecommendationsTimerRequest;
struct CheatRecommendationsTimerResponse;
struct CheckRecommendationsRequest;
struct CheckRecommendationsResponse;
struct CheatQuestsExpireRequest;
struct CheatQuestsExpireResponse;
struct SendClientInfoRequest;
struct SendClientInfoResponse;
struct CheatRandomizeProfileRequest;
struct CheatRandomizeProfileResponse;
struct AdPlacementRewardReceivedResponse;
struct BuySilverForGoldRequest;
struct BuySilverForGoldResponse;
}    // namespace Shared::Messages
namespace Shared::Messages::Fame {
// Keys 150 to 161 without a gap, in the order declared here. A struct name must not occur in two
// of the namespaces opened before the union, or its unqualified use there becomes ambiguous.
struct SelectSponsorRequest;
struct SelectSponsorResponse;
struct GetPveLevelRewardRequest;
struct GetPveLevelRewardResponse;
// The word Cheat has no bearing on the category: this ends in Request and is Meta like its
// neighbours.
struct RemoveSponsorCheatRequest;
struct RemoveSponsorCheatResponse;
struct PurchaseSaveProgressRequest;
struct PurchaseSaveProgressResponse;
struct GainDailyPVEGoldRequest;
struct GainDailyPVEGoldResponse;
struct OnPveLooseRequest;
struct OnPveLooseResponse;
}    // namespace Shared::Messages::Fame
namespace Shared::Messages::Inventory {
// The keys of this namespace are scattered: 17 to 22 for the first three pairs, 33 to 36 for the
// next two, then 107 and 108, and last 164 and 165. The order of the declarations means nothing;
// only the number in the union counts.
struct GetArsenalRequest;
struct GetArsenalResponse;
struct ArsenalPresetRequest;
struct ArsenalPresetResponse;
struct UpgradeEntityRequest;
struct UpgradeEntityResponse;
struct RackspotPresetRequest;
struct RackspotPresetResponse;
struct PurchaseItemRequest;
struct PurchaseItemResponse;
struct GetCurrentOneTimeOfferRequest;
struct GetCurrentOneTimeOfferResponse;
struct UpdateSpecialOffersRequest;
struct UpdateSpecialOffersResponse;
}    // namespace Shared::Messages::Inventory
namespace Shared::Messages::Leagues {
// Keys 111 to 116, then 121 and 122 for AddLeagueSoftCheat. The numbers between them belong to the
// WarpTime kinds.
struct GetRatingRequest;
struct GetRatingResponse;
struct PromoteLeagueRequest;
struct PromoteLeagueResponse;
struct SetLeagueCheatRequest;
struct SetLeagueCheatResponse;
struct AddLeagueSoftCheatRequest;
struct AddLeagueSoftCheatResponse;
}    // namespace Shared::Messages::Leagues
namespace Shared::Messages::MainMenuChests {
// The first two pairs have keys 78 to 81, the last two 142 to 145.
struct ClaimMainMenuChestRewardRequest;
struct ClaimMainMenuChestRewardResponse;
struct GetMainMenuChestRequest;
struct GetMainMenuChestResponse;
struct ClaimAdRewardLineItemRequest;
struct ClaimAdRewardLineItemResponse;
struct GetActualPlacementsRequest;
struct GetActualPlacementsResponse;
}    // namespace Shared::Messages::MainMenuChests
namespace Shared::Messages::NewsFeed::Requests {
// Keys 130 to 135, after a gap from 123 to 129. Gaps, here as at 30, 44, 45, 55, 86 and 87, must
// not be closed by moving later kinds down: whoever holds the old numbers would then take one
// message for another.
struct SendProfileViewedRequest;
struct SendProfileViewedResponse;
struct GetProfileFeedRequest;
struct GetProfileFeedResponse;
struct SendFakeProfileViewRequest;
struct SendFakeProfileViewResponse;
}    // namespace Shared::Messages::NewsFeed::Requests
namespace Shared::Messages::RewardLine {
// Season pass kinds have keys 49 to 52, and the chest kinds 66 to 73 with 76 and 77. Between
// those, 74 and 75 are CheatWinChest, which is declared in Shared::Messages. CheatRewardLineSeason
// follows at 146 and 147.
struct GetSeasonPassRequest;
struct GetSeasonPassResponse;
struct GetSeasonPassRewardRequest;
struct GetSeasonPassRewardResponse;
struct ClaimWinChestRewardRequest;
struct ClaimWinChestRewardResponse;
struct GetWinChestsRequest;
struct GetWinChestsResponse;
struct UnlockChestWithHardRequest;
struct UnlockChestWithHardResponse;
struct StartWinChestUnlockRequest;
struct StartWinChestUnlockResponse;
struct GiveTutorialWinChestRequest;
struct GiveTutorialWinChestResponse;
struct CheatRewardLineSeasonRequest;
struct CheatRewardLineSeasonResponse;
}    // namespace Shared::Messages::RewardLine
namespace Shared::Messages::SpecialOffer {
// Keys 103 to 106, then 109 and 110. All three answers have an entry in CategoryOf, so here both
// the request and its answer are Meta.
struct CheatDateOfJoinRequest;
struct CheatDateOfJoinResponse;
struct CheatLastOfferTimerRequest;
struct CheatLastOfferTimerResponse;
struct CheatAfterBuyOfferRequest;
struct CheatAfterBuyOfferResponse;
}    // namespace Shared::Messages::SpecialOffer
namespace Shared::Messages::Testing {
// Keys 117 to 120. This namespace also holds the reproduce contexts of the envelope, which have a
// union of their own with keys from 0.
struct WarpTimeRequest;
struct WarpTimeResponse;
struct ResetWarpTimeRequest;
struct ResetWarpTimeResponse;
}    // namespace Shared::Messages::Testing
namespace Shared::Messages::WheelOfFortune::Requests {
// Keys 90 to 95, with the CheatSkipFreeSpinTimer pair apart from them at 162 and 163.
struct BuySpinnerTicketRequest;
struct BuySpinnerTicketResponse;
// Key 92, one before its request at 93, the reverse of the usual order. Swapping the two to match
// the other pairs would exchange their meanings for everyone who knows the keys.
struct SpinSpinnerResponse;
struct SpinSpinnerRequest;
struct GetSpinnerItemsRequest;
struct GetSpinnerItemsResponse;
struct CheatSkipFreeSpinTimerRequest;
struct CheatSkipFreeSpinTimerResponse;
}    // namespace Shared::Messages::WheelOfFortune::Requests

using namespace Shared::Messages;
using namespace Shared::Messages::Fame;
using namespace Shared::Messages::Inventory;
using namespace Shared::Messages::Leagues;
using namespace Shared::Messages::MainMenuChests;
using namespace Shared::Messages::NewsFeed::Requests;
using namespace Shared::Messages::RewardLine;
using namespace Shared::Messages::SpecialOffer;
using namespace Shared::Messages::Testing;
using namespace Shared::Messages::WheelOfFortune::Requests;

// A key never changes its meaning: servers and stored files know it.
UNION(BaseMessage, (0, BaseMessage), (1, AuthMessageRequest), (2, AuthMessageResponse), (3, StartMatchRequest),
      (4, StartMatchResponse), (5, PlayerStateRequest), (6, PlayerStateResponse), (7, MatchSyncRequest),
      (8, MatchSyncResponse), (9, AddPlayerTurnRequest), (10, OpponentReplayRequest), (11, OpponentReplayResponse),
      (12, MatchCompleted), (13, ViewRoomRequest), (14, ViewRoomResponse), (15, PlayerAttributesRequest),
      (16, PlayerAttributesResponse), (17, GetArsenalRequest), (18, GetArsenalResponse), (19, ArsenalPresetRequest),
      (20, ArsenalPresetResponse), (21, UpgradeEntityRequest), (22, UpgradeEntityResponse), (23, WipePlayerRequest),
      (24, WipePlayerResponse), (25, CheatRatingRequest), (26, CheatRatingResponse), (27, CheatSilverRequest),
      (28, CheatSilverResponse), (29, ErrorResponse), (31, ConfigAnnounceRequest), (32, ConfigAnnounceResponse),
      (33, RackspotPresetRequest), (34, RackspotPresetResponse), (35, PurchaseItemRequest), (36, PurchaseItemResponse),
      (37, ConfigListRequest), (38, ConfigListResponse), (39, GetPlayerShopResponse), (40, GetQuestRewardRequest),
      (41, GetQuestRewardResponse), (42, CheckQuestsRequest), (43, CheckQuestsResponse), (46, GetPlayerShopRequest),
      (47, GetQuestsRequest), (48, GetQuestsResponse), (49, GetSeasonPassRequest), (50, GetSeasonPassResponse),
      (51, GetSeasonPassRewardRequest), (52, GetSeasonPassRewardResponse), (53, LeaveMatchRequest),
      (54, LeaveMatchResponse), (56, NickAvatarRequest), (57, NickAvatarResponse), (58, SetPlayerSourceRequest),
      (59, SetPlayerSourceResponse), (60, CheatGoldRequest), (61, CheatGoldResponse), (62, CheatFamePointsRequest),
      (63, CheatFamePointsResponse), (64, CheatFollowersRequest), (65, CheatFollowersResponse),
      (66, ClaimWinChestRewardRequest), (67, ClaimWinChestRewardResponse), (68, GetWinChestsRequest),
      (69, GetWinChestsResponse), (70, UnlockChestWithHardRequest), (71, UnlockChestWithHardResponse),
      (72, StartWinChestUnlockRequest), (73, StartWinChestUnlockResponse), (74, CheatWinChestRequest),
      (75, CheatWinChestResponse), (76, GiveTutorialWinChestRequest), (77, GiveTutorialWinChestResponse),
      (78, ClaimMainMenuChestRewardRequest), (79, ClaimMainMenuChestRewardResponse), (80, GetMainMenuChestRequest),
      (81, GetMainMenuChestResponse), (82, GetPlayerTokensRequest), (83, GetPlayerTokensResponse),
      (84, CheatRewardPointsRequest), (85, CheatRewardPointsResponse), (88, CheatSpecialOffersTierRequest),
      (89, CheatSpecialOffersTierResponse), (90, BuySpinnerTicketRequest), (91, BuySpinnerTicketResponse),
      (92, SpinSpinnerResponse), (93, SpinSpinnerRequest), (94, GetSpinnerItemsRequest), (95, GetSpinnerItemsResponse),
      (96, QuestsChangedIndirectResponse), (97, CheatRecommendationsTimerRequest),
      (98, CheatRecommendationsTimerResponse), (99, CheckRecommendationsRequest), (100, CheckRecommendationsResponse),
      (101, CheatQuestsExpireRequest), (102, CheatQuestsExpireResponse), (103, CheatDateOfJoinRequest),
      (104, CheatDateOfJoinResponse), (105, CheatLastOfferTimerRequest), (106, CheatLastOfferTimerResponse),
      (107, GetCurrentOneTimeOfferRequest), (108, GetCurrentOneTimeOfferResponse), (109, CheatAfterBuyOfferRequest),
      (110, CheatAfterBuyOfferResponse), (111, GetRatingRequest), (112, GetRatingResponse), (113, PromoteLeagueRequest),
      (114, PromoteLeagueResponse), (115, SetLeagueCheatRequest), (116, SetLeagueCheatResponse), (117, WarpTimeRequest),
      (118, WarpTimeResponse), (119, ResetWarpTimeRequest), (120, ResetWarpTimeResponse),
      (121, AddLeagueSoftCheatRequest), (122, AddLeagueSoftCheatResponse), (130, SendProfileViewedRequest),
      (131, SendProfileViewedResponse), (132, GetProfileFeedRequest), (133, GetProfileFeedResponse),
      (134, SendFakeProfileViewRequest), (135, SendFakeProfileViewResponse), (136, SendClientInfoRequest),
      (137, SendClientInfoResponse), (138, CheatRandomizeProfileRequest), (139, CheatRandomizeProfileResponse),
      (140, HandleLoginRequest), (141, AdPlacementRewardReceivedResponse), (142, ClaimAdRewardLineItemRequest),
      (143, ClaimAdRewardLineItemResponse), (144, GetActualPlacementsRequest), (145, GetActualPlacementsResponse),
      (146, CheatRewardLineSeasonRequest), (147, CheatRewardLineSeasonResponse), (148, BuySilverForGoldRequest),
      (149, BuySilverForGoldResponse), (150, SelectSponsorRequest), (151, SelectSponsorResponse),
      (152, GetPveLevelRewardRequest), (153, GetPveLevelRewardResponse), (154, RemoveSponsorCheatRequest),
      (155, RemoveSponsorCheatResponse), (156, PurchaseSaveProgressRequest), (157, PurchaseSaveProgressResponse),
      (158, GainDailyPVEGoldRequest), (159, GainDailyPVEGoldResponse), (160, OnPveLooseRequest),
      (161, OnPveLooseResponse), (162, CheatSkipFreeSpinTimerRequest), (163, CheatSkipFreeSpinTimerResponse),
      (164, UpdateSpecialOffersRequest), (165, UpdateSpecialOffersResponse))
