#include <gtest/gtest.h>

#include <cstdlib>

#include "devtools/upload/aws_file_manager.h"
#include "devtools/upload/request_signature.h"
#include "devtools/upload/s3_replays_uploader.h"
#include "engine/platform/hash.h"
#include "engine/scene/runtime.h"
#include "foundation/config/project_configuration.h"
#include "foundation/files/file_utilities.h"
#include "support/local_web_server.h"
#include "support/temporary_folder.h"

using RequestSignature::Request;

// The example of the signing scheme's own documentation.
TEST(UploadTest, SignsAsTheSchemeSays) {
    Request request{"PUT", "examplebucket.s3.amazonaws.com", RequestSignature::EscapePath("/test$file.text")};
    request.BodyHash = Engine::Sha256("Welcome to Amazon S3.");
    request.Headers = {{"Date", "Fri, 24 May 2013 00:00:00 GMT"},
                       {"x-amz-content-sha256", request.BodyHash},
                       {"x-amz-storage-class", "REDUCED_REDUNDANCY"}};
    RequestSignature::Sign(request, "us-east-1", {"AKIAIOSFODNN7EXAMPLE", "wJalrXUtnFEMI/K7MDENG/bPxRfiCYEXAMPLEKEY"},
                           DateTime::At(2013, 5, 24));
    EXPECT_EQ(request.Headers.back().second,
              "AWS4-HMAC-SHA256 Credential=AKIAIOSFODNN7EXAMPLE/20130524/us-east-1/s3/aws4_request,"
              "SignedHeaders=date;host;x-amz-content-sha256;x-amz-date;x-amz-storage-class,"
              "Signature=98ad721746da40c64f1a55b78f14c238d841ea1380cd77a1b5971af0ece108bd");
}

TEST(UploadTest, EveryReplayReachesTheStore) {
    EXPECT_EQ(AWSFileManager::EndpointOf("games", "US-East-1", "store.test"), "https://games.s3.store.test");
    EXPECT_EQ(AWSFileManager::EndpointOf("games", "eu-west-1", "store.test"), "https://games.s3-eu-west-1.store.test");

    TemporaryFolder folder;
    Runtime game;
    LocalWebServer store;
    ConfigurationData& settings = *ProjectConfiguration::Instance().StaticData;
    settings.ReplayBucket = "games";
    settings.ReplayStorageDomain = store.Address();
    settings.ReplayRegion = "";    // the usual one
    const std::string replays = FileUtilities::GetFullPathToPersistentStorage("Replays");
    const std::string match =
        Utilities::DataWriter::ReadTextFromFile(CONTENT_FOLDER "/Replays/TutorialSecondStage/Slingshot.bytes");
    for (const char* name : {"/2024--5--17--one.bytes", "/two.bytes", "/session/turn.bytes"})
        Utilities::DataWriter::WriteTextInFile(match, replays + name);

    const auto withoutKeys = S3REplaysUploader::UploadReplaysToAws();
    EXPECT_TRUE(withoutKeys.IsDone());
    setenv("REPLAY_STORAGE_ACCESS_KEY", "key", 1);
    setenv("REPLAY_STORAGE_SECRET_KEY", "secret", 1);
    const auto upload = S3REplaysUploader::UploadReplaysToAws();
    for (int i = 0; i < 2000 && !upload.IsDone(); ++i) {
        game.RunFrame();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    unsetenv("REPLAY_STORAGE_ACCESS_KEY");
    unsetenv("REPLAY_STORAGE_SECRET_KEY");

    const auto requests = store.Requests();
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_EQ(requests[0].target(), "/RecordedReplays/2024/5/17/one.bytes");
    EXPECT_EQ(requests[0].body(), match);
    EXPECT_EQ(requests[1].target(), "/RecordedReplays/two.bytes");
    EXPECT_TRUE(requests[1]["Authorization"].starts_with("AWS4-HMAC-SHA256 Credential=key/"));
    EXPECT_TRUE(requests[1]["Authorization"].contains("/us-east-2/s3/"));
}
