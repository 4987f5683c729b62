#include "devtools/commands/command_context.h"
#include "devtools/upload/s3_replays_uploader.h"
#include "foundation/config/player_storage.h"
#include "foundation/util/format.h"
#include "match_flow/vocabulary.h"
#include "pve_tutorial/tutorial/tutorial_module.h"
#include "services/ad_integration.h"

namespace Console {
namespace {

/// The hints of the first matches count as seen, too.
void SkipTutorial(CommandContext& context) {
    for (const int match : {1, 2})
        PlayerStorage::SetInt(Format(Game::Vocabulary::CONTEXT_TUTORIAL_CURRENT_STAGE_FORMAT, match), 3);
    context.Services->Tutorial->Skip();
}

}    // namespace

void AddToolCommands(const Ref<CommandContext>& context) {
    context->Add<void>("SkipTutorial", "Just skip tutorial", [context] { SkipTutorial(*context); });
    context->Add<void>("UploadReplaysToS3", "Upload recorded replays to S3",
                       [] { S3REplaysUploader::UploadReplaysToAws(); });
    context->Add<void>("ShowRewardedVideo", "Test rewarded video", [context] {
        context->Services->Ads->TryShowRewardedVideo(Client::AdIntegration::PlacementId::Practice);
    });
    context->Add<void>("AdDebugger", "Open the debugger of the advertisements",
                       [context] { context->Services->Ads->ShowDebugger(); });
}

}    // namespace Console
