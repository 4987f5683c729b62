#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/stat.h>

#include <cmath>
#include <fstream>

#include "engine/core/error.h"
#include "engine/platform/key_value_store.h"
#include "engine/platform/system.h"
#include "support/full_disk.h"
#include "support/log_watch.h"
#include "support/temporary_folder.h"

namespace {

TEST(Files, AFailedWriteLeavesTheOldFileAndNoRest) {
    const TemporaryFolder folder;
    const std::string path = folder.Path + "/saves/replay.bin";
    const std::string old("old\0content", 11);
    EXPECT_FALSE(Files::Read(path));
    Files::Write(path, old);
    {
        const FullDisk full;
        EXPECT_THROW(Files::Write(path, "new"), Error);
    }
    EXPECT_EQ(Files::Read(path), old);
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.Path + "/saves"), {}), 1);
}

TEST(Files, WhatAKilledProcessHasLeftGoesWithTheNextWrite) {
    const TemporaryFolder folder;
    const std::string left = folder.Path + "/player.bin.4711-3.new", other = folder.Path + "/what is.new";
    for (const std::string& path : {left, other}) {
        std::ofstream(path) << "half";
        std::filesystem::last_write_time(path, std::filesystem::file_time_type::clock::now() - std::chrono::hours(1));
    }
    Files::Write(folder.Path + "/player.bin", "whole");
    EXPECT_FALSE(Files::Read(left));
    EXPECT_TRUE(Files::Read(other));
}

TEST(KeyValueStore, ValuesComeBackWithTheirKind) {
    const TemporaryFolder folder;
    const std::string path = folder.Path + "/values.json";
    KeyValueStore store(path);
    store.SetInt("int", -2147483647 - 1);
    store.SetFloat("float", 0.1f);
    store.SetFloat("whole", 3);
    store.SetString("text", "a|\"b\"\n\xff");    // whatever a player may have typed
    store.SetFloat("no number", std::nanf(""));
    store.SetInt("gone", 1);
    store.Delete("gone");
    EXPECT_FALSE(KeyValueStore(path).Has("int"));    // not flushed yet
    ASSERT_TRUE(store.Flush());

    KeyValueStore again(path);
    EXPECT_EQ(again.GetInt("int"), -2147483647 - 1);
    EXPECT_EQ(again.GetFloat("float"), 0.1f);
    EXPECT_EQ(again.GetFloat("whole"), 3);
    EXPECT_EQ(again.GetString("text"), "a|\"b\"\n\xff");
    EXPECT_EQ(again.GetInt("text", 7), 7);
    EXPECT_EQ(again.GetString("gone", "default"), "default");
    again.Delete("int");
    again.Flush();
    EXPECT_FALSE(KeyValueStore(path).Has("int"));
}

TEST(KeyValueStore, FullDiskAndDamageLoseNothingAndAreSaidOnce) {
    const TemporaryFolder folder;
    const LogWatch log;
    const std::string path = folder.Path + "/values.json";
    KeyValueStore store(path);
    store.SetString("key", "secret");
    {
        const FullDisk full;
        EXPECT_FALSE(store.Flush());
        EXPECT_FALSE(store.Flush());
    }
    EXPECT_EQ(log.Count(Engine::LogKind::Error), 1);
    EXPECT_TRUE(store.Flush());
    EXPECT_EQ(KeyValueStore(path).GetString("key"), "secret");

    Files::Write(path, R"({"key":"secret")");
    EXPECT_FALSE(KeyValueStore(path).Has("key"));
    EXPECT_EQ(Files::Read(path + ".damaged"), R"({"key":"secret")");
    EXPECT_EQ(log.Count(Engine::LogKind::Error), 2);
    EXPECT_EQ(log.Count("secret"), 0);
}

TEST(KeyValueStore, AFileThatCannotBeOpenedKeepsWhatItHolds) {
    const TemporaryFolder folder;
    const std::string path = folder.Path + "/values.json";
    Files::Write(path, R"({"player":"old"})");

    rlimit before{};
    getrlimit(RLIMIT_NOFILE, &before);
    const rlimit none{0, before.rlim_max};
    setrlimit(RLIMIT_NOFILE, &none);
    KeyValueStore store(path);
    setrlimit(RLIMIT_NOFILE, &before);

    store.SetString("player", "new");
    EXPECT_FALSE(store.Flush());
    EXPECT_EQ(KeyValueStore(path).GetString("player"), "old");
}

TEST(ProtectedStore, OnlyTheOwnerReadsIt) {
    const TemporaryFolder folder;
    const std::string identifier = DeviceIdentifier();
    EXPECT_EQ(identifier.size(), 36u);
    EXPECT_EQ(DeviceIdentifier(), identifier);

    struct stat facts {};
    ASSERT_EQ(stat((folder.Path + "/protected.json").c_str(), &facts), 0);
    EXPECT_EQ(facts.st_mode & 0777, 0600u);

    // One damaged file does not make him another player.
    const std::string path = folder.Path + "/protected.json";
    for (const char* damaged : {"", R"({"deviceIdentifier":)"}) {
        const LogWatch log;
        Files::Write(path, damaged);
        EXPECT_EQ(KeyValueStore(path, Files::Access::OwnerOnly).GetString("deviceIdentifier"), identifier);
        EXPECT_EQ(KeyValueStore(path).GetString("deviceIdentifier"), identifier);
    }
}

}    // namespace
