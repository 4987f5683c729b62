/*
 * Exercises work on real files and processes: zipping folders, running external tools, and path
 * and folder helpers. The archive tests pack a folder, alter the packed bytes where needed, and
 * unpack them over a folder whose earlier content shows whether it was replaced or left alone.
 * WithName supplies archives whose entry names an ordinary packing run wouldn't give. The process
 * tests rely on standard shell tools being installed.
 */
#include <gtest/gtest.h>

#include "engine/core/error.h"
#include "engine/platform/files.h"
#include "foundation/files/file_utilities.h"
#include "foundation/files/tool_utils.h"
#include "foundation/files/zipper.h"
#include "support/log_watch.h"
#include "support/temporary_folder.h"

namespace {

using namespace Shared::Utilities;

struct Archives : testing::Test {
    TemporaryFolder Folder;
    const std::string Replays = Folder.Path + "/replays", Archive = Folder.Path + "/all.zip";

    /// An archive with one file under any name, as no honest program makes it.
    std::string WithName(const std::string& name) {
        std::filesystem::remove_all(Replays);
        Files::Write(Replays + "/" + std::string(name.size(), 'x'), "evil");
        Zipper::Compress(Replays, Archive);
        std::string data = *Files::Read(Archive);
        for (std::size_t at = 0; (at = data.find(std::string(name.size(), 'x'), at)) != std::string::npos;)
            data.replace(at, name.size(), name);
        return data;
    }
};

TEST_F(Archives, BringAFolderBackAsItWas) {
    // The length is given because the text has a zero byte in the middle: 5 + 1 + 3 = 9. Without
    // it the string would end after frame.
    const std::string content("frame\0one", 9), long_(200'000, 'b');
    Files::Write(Replays + "/best/1.replay", content);
    Files::Write(Replays + "/Größe.txt", long_);
    Files::Write(Replays + "/empty", "");
    Zipper::Compress(Replays, Archive);
    // 200,000 equal bytes have to shrink below 2,000, which shows that the data is really
    // compressed.
    EXPECT_LT(FileUtilities::GetFileSize(Archive), 2000);

    // Unpacking replaces the folder instead of merging into it, so this file must be gone
    // afterwards. The slash at the end of the target must make no difference.
    Files::Write(Replays + "/later", "goes");
    Zipper::Decompress(*Files::Read(Archive), Replays + "/");
    EXPECT_EQ(Files::Read(Replays + "/best/1.replay"), content);
    EXPECT_EQ(Files::Read(Replays + "/Größe.txt"), long_);
    EXPECT_EQ(Files::Read(Replays + "/empty"), "");
    EXPECT_FALSE(Files::Read(Replays + "/later"));

    std::filesystem::create_directory(Folder.Path + "/nothing");
    Zipper::Compress(Folder.Path + "/nothing", Archive);
    Zipper::Decompress(*Files::Read(Archive), Replays);
    // An archive without entries is valid and leaves an empty folder.
    EXPECT_TRUE(std::filesystem::is_empty(Replays));
}

TEST_F(Archives, ThatAreDamagedOrLeadOutsideChangeNothing) {
    const std::string good = WithName("good"), up = WithName("../up"), root = WithName("/root"),
                      deep = WithName("a/../../up");
    std::string damaged = good;
    // The word is found in the archive as plain text. Changing one letter keeps the structure
    // intact, so the damage can be noticed by the checksum alone; at() would throw if the word
    // weren't there.
    damaged.at(good.find("evil")) = 'E';
    // Written after the archives are built, because WithName clears this folder on every call.
    Files::Write(Replays + "/kept", "kept");
    const struct {
        std::string Archive;
        const char* Complaint;
    } cases[] = {{up, "outside"},        {root, "outside"},
                 {deep, "outside"},      {damaged, "good is damaged"},
                 {"no archive", "read"}, {good.substr(0, good.size() / 2), "read"}};
    for (const auto& c : cases) {
        try {
            Zipper::Decompress(c.Archive, Replays);
            // Reached when nothing was thrown. It records a failure without throwing, so the loop
            // goes on to the next case.
            ADD_FAILURE() << "was taken, not refused as " << c.Complaint;
        } catch (const Error& error) {
            EXPECT_NE(std::string(error.what()).find(c.Complaint), std::string::npos) << error.what();
        }
        EXPECT_EQ(Files::Read(Replays + "/kept"), "kept");
    }
    EXPECT_FALSE(Files::Read(Folder.Path + "/up"));
    // Just the replays folder and all.zip may lie here; a half-unpacked folder left behind would
    // make it three.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(Folder.Path), {}), 2) << "something stayed beside";
}

TEST(Tools, RunWithTheirArgumentsAsTheyAre) {
    const TemporaryFolder folder;
    std::vector<std::string> lines, complaints;
    // With sh -c, the word after the script becomes $0 and the next one $1. The blank, the dollar
    // sign and the quotes must arrive untouched, and the last line counts although no line break
    // follows it.
    const int code = ExternalProcessManager("sh")
                         .SetWorkingDirectory(folder.Path)
                         .AddArguments({"-c", R"(pwd; printf '%s\n' "$1"; echo wrong >&2; printf end; exit 3)", "tool"})
                         .AddArgument("two words; $HOME \"quoted\"")
                         .RedirectOutputHandler([&](const std::string& line) { lines.push_back(line); })
                         .RedirectErrorHandler([&](const std::string& line) { complaints.push_back(line); })
                         .Create()
                         .Run();
    EXPECT_EQ(code, 3);
    EXPECT_EQ(lines, (std::vector<std::string>{folder.Path, "two words; $HOME \"quoted\"", "end"}));
    EXPECT_EQ(complaints, std::vector<std::string>{"wrong"});
    ExternalProcessManager chatty("yes");    // ends when nobody listens any more
    // This tool prints without end, so Run can return just because the handler's error stops it
    // and is passed on.
    chatty.RedirectOutputHandler([](const std::string&) { throw Error("enough"); });
    EXPECT_THROW(chatty.Create().Run(), Error);
    EXPECT_THROW(ExternalProcessManager("no-such-tool").Create().Run(), Error);
    // A missing folder is reported here already, before a process is created.
    EXPECT_THROW(ExternalProcessManager("sh").SetWorkingDirectory("/no/such/folder"), Error);
}

TEST(Tools, AreFoundOnThisMachine) {
    std::string path;
    EXPECT_TRUE(ToolUtils::TryGetTool("sh", path));
    EXPECT_TRUE(path.ends_with("/sh")) << path;
    EXPECT_FALSE(ToolUtils::TryGetTool("no-such-tool", path));
    // A failed search empties the path left by the search before.
    EXPECT_EQ(path, "");
    // printf acts as the finder and receives the name as its last argument. It prints first, then
    // second with a blank, then an empty line; the answer is the last line that has text, without
    // the blank.
    EXPECT_TRUE(ToolUtils::TryGetPlatformTool("printf", {"first\\n%s \\n\\n"}, "second", path));
    EXPECT_EQ(path, "second");
}

TEST(FileUtilities, PathsAndFolders) {
    using namespace FileUtilities;
    for (const char* first : {"content", "content/", "content\\"})
        EXPECT_EQ(CombinePathes(first, "a.png"), "content/a.png");
    for (const char* folder : {"/data", "/data/"}) EXPECT_EQ(GetInnerPath("/data/balls/a.png", folder), "balls/a.png");
    // A folder matches whole path parts, so /data must not count as the beginning of /database.
    EXPECT_THROW(GetInnerPath("/database/a.png", "/data"), Error);

    const TemporaryFolder folder;
    const std::string from = folder.Path + "/from", to = folder.Path + "/a/b/to";
    for (const char* name : {"ball_2.png", "ball_1.png", "pin.png", "below/ball_3.png"})
        Files::Write(from + "/" + name, name);
    // An older file of the same name waits in the target and has to be overwritten. With the two
    // balls that makes three files, as the one in the subfolder is not among them.
    Files::Write(to + "/pin.png", "old");
    EXPECT_EQ(GetAllFileNamesFromDirectory(from, "ball_*"), (std::vector<std::string>{"ball_1.png", "ball_2.png"}));
    CopyAllFilesFromDirectories(from, to);
    EXPECT_EQ(GetAllFileNamesFromDirectory(to).size(), 3u);
    EXPECT_EQ(Files::Read(to + "/pin.png"), "pin.png");

    const LogWatch log;
    CopyAllFilesFromDirectories(folder.Path + "/missing", to);
    EXPECT_EQ(log.Count("Source path does not exist!"), 1);
    // A size of 0 would look like an empty file, so a missing one gives -1.
    EXPECT_EQ(GetFileSize(folder.Path + "/missing"), -1);
    EXPECT_FALSE(GetFileSha256(folder.Path + "/missing").Has());
}

}    // namespace
