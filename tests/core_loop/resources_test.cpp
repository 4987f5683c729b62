// What the build packs, and how the game finds it again: in the package, in the cache, on a server.

#include <gtest/gtest.h>

#include <atomic>
#include <filesystem>
#include <functional>
#include <thread>

#include "engine/audio/audio_clip.h"
#include "engine/core/log.h"
#include "engine/platform/files.h"
#include "engine/render/picture.h"
#include "engine/scene/runtime.h"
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
    // The smaller number goes first: in the test below 1 runs before 5, and 5 before 9.
    const std::int32_t Order;

    std::int32_t Priority() const override { return Order; }
    void Update() override {
        if (Left < 0) throw Engine::Error("broken");
        // With Left at 2 the second update finishes the operation; a negative Left never gets this
        // far.
        if (++Done >= Left) Finish();
    }
};

TEST(OperationQueue, StartsByPriorityWhatIsReadyAndGoesOnAfterAFailure) {
    const auto first = Make<Steps>(2, 1), last = Make<Steps>(1, 9), broken = Make<Steps>(-1, 5),
               after = Make<Steps>(1, 0);
    int told = 0;
    broken->OnComplete.Attach(Bind([&](Operation&) { ++told; }));
    after->AddDependency(broken);    // what has failed holds nobody up

    OperationQueue queue("test");
    // The queue works on one operation per update. First takes two updates, broken fails in the
    // third, and only then is after free to run, in the fourth, ahead of last because of its 0.
    // Last takes the fifth, and the queue is empty.
    for (const Ref<Steps>& operation : {last, broken, after, first}) queue.AddOperation(operation);
    queue.Update();
    EXPECT_EQ(first->Done, 1);
    // Dependencies decide when an operation may start, so they have to be added before it does.
    EXPECT_THROW(first->AddDependency(last), Engine::Error) << "it runs already";
    queue.Update();
    EXPECT_TRUE(first->IsComplete());
    queue.Update();
    EXPECT_EQ(broken->State(), Client::OperationState::Cancelled);
    queue.Update();
    EXPECT_TRUE(after->IsComplete() && !last->IsComplete());
    queue.Update();
    EXPECT_EQ(queue.Count(), 0u);
    // It has already ended by its failure, so cancelling it now must not call OnComplete a second
    // time.
    broken->Cancel();
    EXPECT_EQ(told, 1);
}

// ---------------------------------------------------------------- the package

constexpr const char* Lock = "Assets/AssetBundles/Textures/UI/Icons/lock.png";
constexpr const char* Replay = "Replays/TutorialSecondStage/Slingshot.bytes";

// Gives each test its own copy of the built package, which it may damage or empty, and collects
// the error lines that are logged meanwhile. The package and content folders are settings of the
// whole process, so the destructor puts them back for the tests that follow.
class Resources : public testing::Test {
protected:
    Resources() {
        fs::copy(_installed + "/ResourcesBuild", Package(""), fs::copy_options::recursive);
        Engine::SetPackageFolder(Folder.Path);
        Engine::SetContentFolder(_installed + "/settings");
        _listener = Engine::AddLogListener([this](const Engine::LogEntry& entry) {
            if (entry.Kind == Engine::LogKind::Error) Errors += entry.Message + "\n";
        });
    }
    ~Resources() override {
        // The listener writes to Errors through this object, so it has to go before the members
        // do.
        Engine::RemoveLogListener(_listener);
        Engine::SetPackageFolder(_installed);
        Engine::SetContentFolder(CONTENT_FOLDER);
    }

    std::string Package(const std::string& path) const { return Folder.Path + "/ResourcesBuild/" + path; }

    /// As at the start of the game. False when the content does not come.
    bool Start(const std::string& url = "") {
        // Assigning the new Runtime directly would construct it while the old one was still alive.
        Running = nullptr;    // one at a time
        Running = std::make_unique<Runtime>();
        InstallDocuments();
        ResourceSystem::Initialize(url);
        bool isLoaded = false;
        const auto loaded = Bind([&] { isLoaded = true; });
        const auto wait = [&](auto condition) {
            // Both waits run frames until the condition holds or the limit of 30 is reached, and a
            // wait that reaches it makes Start return false.
            return Running->RunUntil(
                [&] {
                    // Gives up a little real time before each check, so that the loop does not
                    // spin while files or answers are on their way.
                    std::this_thread::sleep_for(std::chrono::milliseconds(1));
                    return condition();
                },
                30);
        };
        if (!wait([] { return ResourceSystem::Instance()->IsReady(); })) return false;
        // Bundles can only be asked for once the system is ready, hence two waits, one after the
        // other.
        ResourceSystem::Instance()->LoadAllBundles(loaded);
        return wait([&] { return isLoaded; });
    }
    static bool HasPicture() { return bool(ResourceSystem::Instance()->LoadAsset<Picture>(Lock)); }

    const TemporaryFolder Folder;    // for the game's data too
    const std::string Served = Folder.Path + "/served";
    std::string Errors;
    // Declared after the folder and Errors, and so destroyed before them.
    std::unique_ptr<Runtime> Running;

private:
    // Initialised before the constructor's body points the engine at the copy, so it holds the
    // real folder, both to copy from and to restore.
    const std::string _installed = Engine::PackageFolder();
    int _listener;
};

TEST_F(Resources, ThePackageHoldsWhatTheGameAsksFor) {
    EXPECT_TRUE(Start());
    EXPECT_EQ(Errors, "");
    const Ref<ResourceSystem> resources = ResourceSystem::Instance();
    EXPECT_TRUE(resources->AreAllBundlesAvailable());
    const auto replay = resources->LoadResourceFile(Replay);
    // Packing must not change a byte: the replay is compared with the file it was made from.
    EXPECT_EQ(replay->ReadAllBytes(), Files::Read(std::string(CONTENT_FOLDER) + "/" + Replay));
    // A path that climbs out with two dots finds nothing.
    EXPECT_FALSE(resources->LoadResourceFile("../StartupResourceFilesInfo.json"));
    EXPECT_GT(resources->LoadAllAssets<AudioClip>("Assets/sounds/wheel").size(), 3u);

    const auto loading = resources->LoadAssetAsync<Picture>(Lock);
    // Even with all bundles loaded the object does not come inside the call; the runtime has to
    // run a little first.
    EXPECT_TRUE(loading->keepWaiting());
    Running->RunFor(0.1f);
    EXPECT_TRUE(loading->Object());

    EXPECT_FALSE(resources->AssetExists("Assets/AssetBundles/Textures/nowhere.png"));
    // An unknown asset gives null and an error line with its name, while asking whether it exists
    // just gives false.
    EXPECT_FALSE(resources->LoadAsset<Picture>("Assets/AssetBundles/Textures/nowhere.png"));
    EXPECT_NE(Errors.find("nowhere.png is not in any bundle"), std::string::npos);

    ResourceSystem::Initialize("");    // changes nothing
    EXPECT_TRUE(HasPicture());
    // With true the system is set up anew, and the bundles loaded so far are gone until they are
    // loaded again. The Catalogue must not keep the picture alive behind its back either.
    ResourceSystem::Initialize("", true);
    EXPECT_FALSE(HasPicture());
    EXPECT_FALSE(Catalogue::Load<Picture>(Lock)) << "its bundle is out of memory";
}

/// The menu's signs lie on one picture, which comes when the first of them is asked for.
TEST_F(Resources, SignsComeFromTheirAtlasAndCanBeHadAlone) {
    ASSERT_TRUE(Start());
    const auto sign = [](const char* name) { return Join("Assets/AssetBundles/Textures/UI/Icons/", name, ".png"); };
    const auto gold = ResourceSystem::Instance()->LoadAsset<Sprite>(sign("gold"));
    const auto home = Catalogue::Load<Sprite>(sign("home"));
    ASSERT_TRUE(gold && home);
    // The same source picture behind both signs shows that they were cut from one atlas.
    EXPECT_EQ(gold->Source, home->Source);
    // Asked for as a Picture instead of a Sprite, the same path gives the sign's own pixels, equal
    // to those of the file it was packed from.
    const auto alone = Catalogue::Load<Picture>(sign("home")),
               open = Engine::ReadPicture(std::string(CONTENT_FOLDER) + "/AssetBundles/Textures/UI/Icons/home.png");
    EXPECT_EQ(alone->NeedPixels(), open->Pixels);
}

TEST_F(Resources, WhatIsDamagedCostsItselfAndALineWithItsName) {
    // Changes the lowest bit of one byte. The place is a share of the length: in 1001 bytes 0 is
    // the first byte, 0.5 is byte 500 and 1 is the last.
    const auto flip = [](std::string data, double place) {
        data[std::size_t(place * double(data.size() - 1))] ^= 1;
        return data;
    };
    const struct {
        const char* File;
        std::function<std::string(const std::string&)> Damage;
        // Where this is set, exactly one file is reported missing after the start; in the other
        // cases none is. The test's picture loads either way.
        bool CostsAll = false;    // then the game cannot go on
    } cases[] = {
        {"AssetBundles/Android/RuntimeAssetBundlesInfo.json", [](auto&) { return "{\"Version\": "; }},
        {"AssetBundles/Android/RuntimeAssetBundlesInfo.json",
         [](std::string data) { return data.replace(data.find("assetTo"), 7, "assetOf"); }},
        {"AssetBundles/Android/BundleInfoIndex.json", [](auto&) { return ""; }},
        {"AssetBundles/Android/Android", [](auto&) { return "{}"; }},
        {"AssetBundles/Android/Android", [&](auto& data) { return flip(data, 0.9); }},
        {"AssetBundles/Android/data", [](auto&) { return ""; }, true},
        {"AssetBundles/Android/data", [&](auto& data) { return flip(data, 0); }, true},
        {"AssetBundles/Android/data", [&](auto& data) { return flip(data, 0.7); }, true},
        {"AssetBundles/Android/textures", [&](auto& data) { return flip(data, 0.5); }},
        {"AssetBundles/Android/textures", [&](auto& data) { return flip(data, 1); }},
        {"AssetBundles/Android/sounds", [](auto& data) { return data.substr(0, data.size() / 2); }, true},
        {"AssetBundles/Android/atlases", [&](auto& data) { return flip(data, 0.5); }},
        {"Archives/ArchivesFileInfoIndex.json.hash", [](auto&) { return "?"; }},
    };
    for (const auto& damaged : cases) {
        // The whole file is kept and written back at the end of the round, so that each case meets
        // only its own damage.
        const std::string file = Package(damaged.File), whole = *Files::Read(file);
        // Several cases damage the same file, so the index, reckoned from the address of the case
        // in the array, tells them apart.
        SCOPED_TRACE(Join(damaged.File, " ", &damaged - cases));
        // The round before has left these copies outside the package, and they could hide the
        // damage done inside it.
        for (const char* copy : {"/RuntimeAssetBundlesInfo.json", "/BundleInfoIndex.json"})
            fs::remove(Folder.Path + copy);    // as at the very first start
        Files::Write(file, damaged.Damage(whole));
        Errors.clear();
        EXPECT_TRUE(Start());
        EXPECT_TRUE(HasPicture());
        EXPECT_EQ(ResourceSystem::Instance()->MissingFiles().size(), damaged.CostsAll ? 1u : 0u);
        // Two stems are needed for names with two endings: ArchivesFileInfoIndex.json.hash first
        // loses .hash and then .json. A name without an ending stays as it is.
        EXPECT_NE(Errors.find(fs::path(damaged.File).stem().stem().string()), std::string::npos) << Errors;
        Files::Write(file, whole);
    }

    // The package is whole again here, so a broken copy can be replaced from it, and that is not
    // worth an error line.
    Files::Write(Folder.Path + "/RuntimeAssetBundlesInfo.json", "half a cop");
    Errors.clear();
    EXPECT_TRUE(Start()) << "a damaged copy is laid anew";
    EXPECT_EQ(Errors, "");
}

TEST_F(Resources, ADamagedPictureShowsNothingAndCostsALine) {
    const std::string file = Folder.Path + "/half.png",
                      whole = *Files::Read(Join(CONTENT_FOLDER, "/hall/city/light.png"));
    // Paths under Assets/ are now looked up in the temporary folder; the fixture's destructor sets
    // the content folder back.
    Engine::SetContentFolder(Folder.Path);
    // Ten bytes break off inside the PNG header, while half the file may already hold some rows.
    // Neither may show a part of the picture: every pixel has to be zero.
    for (const std::size_t left : {std::size_t(10), whole.size() / 2}) {
        SCOPED_TRACE(left);
        Files::Write(file, whole.substr(0, left));
        // Otherwise the second round would get the picture kept from the first and never read the
        // shorter or longer file.
        Catalogue::Forget("Assets/half.png");
        Errors.clear();
        for (const std::uint32_t pixel : Catalogue::Load<Picture>("Assets/half.png")->NeedPixels())
            ASSERT_EQ(pixel, 0u);
        EXPECT_NE(Errors.find("half.png cannot be read"), std::string::npos) << Errors;
    }
}

// ---------------------------------------------------------------- a server

TEST_F(Resources, ContentOfAServerIsFetchedOnceAndAgainWhenItIsDamaged) {
    const auto served = [this](const std::string& path) { return Files::Read(Served + path).value_or(""); };
    // Copied before the list is removed from the package, so that the server still has the full
    // set.
    fs::copy(Package(""), Served, fs::copy_options::recursive);
    fs::remove(Package("StartupResourceFilesInfo.json"));    // nothing was shipped
    // Atomic because the answers may be made on another thread than the one that reads the counts.
    std::atomic<int> bundles = 0, manifests = 0;
    const LocalWebServer server([&](const LocalWebServer::Request& request, LocalWebServer::Answer& answer) {
        const std::string path(request.target());
        answer.body() = served(path);
        // Only the first answer is spoilt, here by one bit and for the manifest by an empty body.
        // The second request for each gets the whole file, which is why both counts end at 2.
        if (path.ends_with("/textures") && bundles++ == 0) answer.body()[5000] ^= 1;
        if (path.ends_with("/Android") && manifests++ == 0) answer.body() = "";
    });
    ASSERT_TRUE(Start(server.Address() + "/"));
    EXPECT_EQ(manifests, 2);
    EXPECT_EQ(bundles, 2);
    EXPECT_TRUE(HasPicture());
    // The replay has come out of its archive into the cache in the data folder.
    EXPECT_TRUE(fs::exists(Folder.Path + "/ArchivesCache/" + Replay));

    // The address is given without its closing slash this time, and both forms have to work. The
    // folder is the same as before, so the bundle comes from the cache and the count stays at 2.
    ASSERT_TRUE(Start(server.Address()));
    EXPECT_EQ(bundles, 2) << "it was in the cache";
}

/// What the package brings is not fetched; what is damaged there is.
TEST_F(Resources, AServerReplacesWhatIsDamagedInThePackage) {
    fs::copy(Package(""), Served, fs::copy_options::recursive);
    std::string sounds = *Files::Read(Package("AssetBundles/Android/sounds"));
    // One changed bit in the last byte is enough for the package's own file to be refused and
    // fetched from the server.
    sounds.back() ^= 1;
    Files::Write(Package("AssetBundles/Android/sounds"), sounds);
    std::atomic<int> textures = 0, replaced = 0;
    const LocalWebServer server([&](const LocalWebServer::Request& request, LocalWebServer::Answer& answer) {
        const std::string path(request.target());
        // Adds 1 when the path matches and 0 otherwise. The undamaged textures must never be asked
        // for, the sounds exactly once.
        textures += path.ends_with("/textures");
        replaced += path.ends_with("/sounds");
        answer.body() = Files::Read(Served + path).value_or("");
    });
    ASSERT_TRUE(Start(server.Address()));
    EXPECT_EQ(textures, 0);
    EXPECT_EQ(replaced, 1);
}

}    // namespace
