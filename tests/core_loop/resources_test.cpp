// What the build packs, and how the game finds it again: in the package, in the cache, on a server.

#include <gtest/gtest.h>

#include <atomic>
#include <filesystem>
#include <thread>

#include "engine/core/log.h"
#include "engine/platform/files.h"
#include "engine/render/picture.h"
#include "engine/scene/data_asset.h"
#include "engine/scene/runtime.h"
#include "engine/scene/time.h"
#include "foundation/resources/asset_bundles_manager.h"
#include "foundation/resources/package_installer.h"
#include "foundation/resources/resource_files_cache.h"
#include "foundation/resources/resource_system.h"
#include "support/local_web_server.h"
#include "support/temporary_folder.h"

namespace fs = std::filesystem;

namespace {

using namespace AssetBundles;
using Client::Operation;
using Client::OperationQueue;
using Client::ResourceSystem;

// ---------------------------------------------------------------- operations

/// Takes so many steps, or fails at the first.
struct Steps : Operation {
    Steps(int left, std::int32_t priority) : Left(left), Order(priority) {}
    int Left, Done = 0;
    const std::int32_t Order;

    std::int32_t Priority() const override { return Order; }
    void Update() override {
        if (Left < 0) throw Engine::Error("broken");
        if (++Done >= Left) Finish();
    }
};

TEST(OperationQueue, StartsByPriorityWhatIsReadyAndGoesOnAfterAFailure) {
    const auto first = Make<Steps>(2, 1), last = Make<Steps>(1, 9), broken = Make<Steps>(-1, 5),
               after = Make<Steps>(1, 0);
    int told = 0;
    broken->OnComplete.Attach(Bind([&](Operation&) { ++told; }));
    after->AddDependency(broken);    // what has failed holds nobody up

    OperationQueue queue("test", 1);
    for (const Ref<Steps>& operation : {last, broken, after, first}) queue.AddOperation(operation);
    queue.Update();
    EXPECT_EQ(first->Done, 1);
    EXPECT_THROW(first->AddDependency(last), Engine::Error) << "it runs already";
    queue.Update();
    EXPECT_TRUE(first->IsComplete());
    queue.Update();
    EXPECT_EQ(broken->State(), Client::OperationState::Cancelled);
    queue.Update();
    EXPECT_TRUE(after->IsComplete() && !last->IsComplete());
    queue.Update();
    EXPECT_TRUE(queue.IsEmpty());
    broken->Cancel();
    EXPECT_EQ(told, 1);
}

// ---------------------------------------------------------------- the package

constexpr const char* Gold = "Assets/AssetBundles/Textures/UI/Icons/gold.png";
constexpr const char* Replay = "Replays/TutorialSecondStage/Slingshot.bytes";

class Resources : public testing::Test {
protected:
    Resources() {
        fs::copy(_installed + "/ResourcesBuild", Package(""), fs::copy_options::recursive);
        Engine::SetPackageFolder(Folder.Path);
        Engine::SetContentFolder(CONTENT_FOLDER);
        _listener = Engine::AddLogListener([this](const Engine::LogEntry& entry) {
            if (entry.Kind == Engine::LogKind::Error) Errors += entry.Message + "\n";
        });
    }
    ~Resources() override {
        Engine::RemoveLogListener(_listener);
        Engine::SetPackageFolder(_installed);
        Engine::SetContentFolder(CONTENT_FOLDER);
    }

    std::string Package(const std::string& path) const { return Folder.Path + "/ResourcesBuild/" + path; }

    /// As at the start of the game. Gives the seconds until all content is there; less than 0 when it does not come.
    float Start(const std::string& url = "") {
        Running = nullptr;    // one at a time
        Running = std::make_unique<Runtime>();
        const double start = Time::RealNow();
        InstallDocuments();
        ResourceSystem::Initialize(url);
        bool isLoaded = false;
        const auto loaded = Bind([&] { isLoaded = true; });
        const auto wait = [&](auto condition) {
            return Running->RunUntil(
                [&] {
                    std::this_thread::sleep_for(std::chrono::milliseconds(1));
                    return condition();
                },
                30);
        };
        if (!wait([] { return ResourceSystem::Instance()->IsReady(); })) return -1;
        ResourceSystem::Instance()->LoadAllBundles(loaded);
        return wait([&] { return isLoaded; }) ? static_cast<float>(Time::RealNow() - start) : -1;
    }
    static bool HasPicture() { return bool(ResourceSystem::Instance()->LoadAsset<Picture>(Gold)); }

    const TemporaryFolder Folder;    // for the game's data too
    std::string Errors;
    std::unique_ptr<Runtime> Running;

private:
    const std::string _installed = Engine::PackageFolder();
    int _listener;
};

TEST_F(Resources, ThePackageIsThereInAMomentAndHoldsWhatTheGameAsksFor) {
    const float seconds = Start();
    EXPECT_GE(seconds, 0);
    EXPECT_LT(seconds, 1);
    EXPECT_EQ(Errors, "");
    EXPECT_TRUE(HasPicture());
    EXPECT_EQ(ResourceSystem::Instance()->LoadingProgress().LoadedBundlesCount, 4u);
    const auto replay = ResourceSystem::Instance()->LoadResourceFile(Replay);
    EXPECT_EQ(replay, Files::Read(std::string(CONTENT_FOLDER) + "/" + Replay));
    EXPECT_FALSE(ResourceSystem::Instance()->LoadResourceFile("../StartupResourceFilesInfo.json"));

    EXPECT_FALSE(ResourceSystem::Instance()->LoadAsset<Picture>("Assets/AssetBundles/Textures/nowhere.png"));
    EXPECT_NE(Errors.find("nowhere.png is not in any bundle"), std::string::npos);
}

TEST_F(Resources, WhatIsDamagedCostsItselfAndALine) {
    const std::string documents[] = {Package("AssetBundles/Android/RuntimeAssetBundlesInfo.json"),
                                     Package("AssetBundles/Android/BundleInfoIndex.json"),
                                     Package("AssetBundles/Android/Android"), Package("AssetBundles/Android/data"),
                                     Package("Archives/ArchivesFileInfoIndex.json.hash")};
    for (const std::string& document : documents) {
        SCOPED_TRACE(document);
        const std::string whole = *Files::Read(document);
        for (const char* copy : {"/RuntimeAssetBundlesInfo.json", "/BundleInfoIndex.json"})
            fs::remove(Folder.Path + copy);    // as at the very first start
        document.ends_with("/data") ? void(fs::remove(document)) : Files::Write(document, "{\"Version\": ");
        Errors.clear();
        EXPECT_GE(Start(), 0);
        EXPECT_TRUE(HasPicture());
        EXPECT_NE(Errors, "");
        Files::Write(document, whole);
    }

    Files::Write(Folder.Path + "/RuntimeAssetBundlesInfo.json", "half a cop");
    Errors.clear();
    EXPECT_LT(Start(), 1) << "a damaged copy is laid anew";
    EXPECT_EQ(Errors, "");
}

TEST_F(Resources, ADamagedPictureShowsNothingAndCostsALine) {
    ASSERT_GE(Start(), 0);
    constexpr const char* Silver = "Assets/AssetBundles/Textures/UI/Icons/silver.png";
    const std::string whole = *Files::Read(Engine::ContentPath(Silver)), later = Folder.Path + "/later";
    Engine::AddContentFolder(later);
    for (const std::size_t left : {std::size_t(10), whole.size() / 2}) {
        SCOPED_TRACE(left);
        Files::Write(later + "/AssetBundles/Textures/UI/Icons/silver.png", whole.substr(0, left));
        Catalogue::Forget(Silver);
        Errors.clear();
        if (const auto picture = ResourceSystem::Instance()->LoadAsset<Picture>(Silver)) {
            for (const std::uint32_t pixel : picture->NeedPixels()) ASSERT_EQ(pixel, 0u);
        }
        EXPECT_NE(Errors.find("silver.png cannot be read"), std::string::npos) << Errors;
        EXPECT_TRUE(HasPicture()) << "the others are there";
    }
    Catalogue::Forget(Silver);
}

TEST_F(Resources, ContentOfAServerIsFetchedOnceAndCountsBeforeThePackage) {
    fs::remove(Package("StartupResourceFilesInfo.json"));    // nothing was shipped
    std::atomic<int> bundles = 0;
    const LocalWebServer server([&](const LocalWebServer::Request& request, LocalWebServer::Answer& answer) {
        const std::string path(request.target());
        bundles += path.ends_with("/textures");
        answer.body() = Files::Read(Package("") + path).value_or("");
    });
    ASSERT_GE(Start(server.Address() + "/"), 0);
    EXPECT_EQ(bundles, 1);
    EXPECT_TRUE(Engine::ContentPath(Gold).starts_with(Folder.Path));
    EXPECT_TRUE(HasPicture());
    EXPECT_TRUE(fs::exists(Folder.Path + "/ArchivesCache/" + Replay));

    ASSERT_GE(Start(server.Address()), 0);
    EXPECT_EQ(bundles, 1) << "it was in the cache";
}

}    // namespace
