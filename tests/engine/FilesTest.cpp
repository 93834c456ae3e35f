/*
 * Checks reading, writing and finding files, and the two stores built on them, Preferences and
 * Credentials. The stores keep their values in memory and write them later, so the tests let
 * frames or seconds pass, then call Restart and compare what comes back from the disk. Paths are
 * built below the persistent folder, which lies in the data folder that Restart switches away from
 * and back to.
 */
#include "engine/system/Files.h"
#include "engine/core/Worker.h"
#include "engine/system/App.h"
#include "engine/system/Preferences.h"
#include "tests/support/TestRun.h"

#include <sys/stat.h>

static std::string Path(std::string_view name) { return Files::PersistentFolder() + "/" + std::string(name); }

// What is on the disk, read anew as after a restart.
static void Restart()
{
    // The data folder is the parent of the persistent one, so the last part of the path is cut
    // off.
    const std::string folder = Files::PersistentFolder().substr(0, Files::PersistentFolder().rfind('/'));
    Files::SetDataFolder("/nowhere");
    // A read of each store while the folder is elsewhere makes it let go of the values it holds;
    // without these two lines the tests would see memory instead of the disk.
    Preferences::GetInt("");
    Credentials::Get("");
    Files::SetDataFolder(folder);
}

struct FilesTest : EngineTest {};
struct PreferencesTest : EngineTest {};

TEST_F(FilesTest, WritesReplaceAndAppendsAdd)
{
    std::string content;
    EXPECT_FALSE(Files::TryRead(Path("a/b.txt"), content));
    EXPECT_THROW(Files::Read(Path("a/b.txt")), FileError);
    Files::Write(Path("a/b.txt"), "first");
    Files::Write(Path("a/b.txt"), "second");
    Files::Append(Path("a/b.txt"), std::string(3, '\0'));
    // The length is given because the literal would otherwise end at its first zero byte: 6
    // letters and 3 zeros make 9.
    EXPECT_EQ(Files::Read(Path("a/b.txt")), std::string("second\0\0\0", 9));
    EXPECT_EQ(Files::Length(Path("a/b.txt")), 9);
    EXPECT_FALSE(Files::TryRead(Path("a"), content));

    Files::Append(Path("log-2.txt"), "x");
    Files::Write(Path("log-10.json"), "x");
    const std::string folder = Files::PersistentFolder();
    // Names are sorted as text, so log-10 comes before log-2. Without a depth the file in folder a
    // is left out.
    EXPECT_EQ(Files::Find(folder), (List<std::string>{Path("log-10.json"), Path("log-2.txt")}));
    EXPECT_EQ(Files::Find(folder, "*.txt", Files::Depth::Below), (List<std::string>{Path("a/b.txt"), Path("log-2.txt")}));
    EXPECT_EQ(Files::Find(folder, "l*-*.j*"), (List<std::string>{Path("log-10.json")}));
    EXPECT_TRUE(Files::Find(folder + "/none").empty());

    Files::Delete(Path("log-2.txt"));
    // Deleting what is already gone is no error.
    Files::Delete(Path("log-2.txt"));
    EXPECT_FALSE(Files::Exists(Path("log-2.txt")));
}

// Whoever tries again and again tells it once, as long as the words are the same.
TEST_F(FilesTest, AFailedWriteNamesTheFileItself)
{
    try {
        // /proc takes no new files, whoever runs the test.
        Files::Write("/proc/player.json", "x");
        ADD_FAILURE();
    } catch (const FileError& error) {
        EXPECT_TRUE(std::string_view(error.what()).starts_with("cannot write /proc/player.json: ")) << error.what();
    }
}

TEST_F(FilesTest, NamesFromOutsideStayInTheirFolder)
{
    EXPECT_EQ(Files::Join("/folder", "lk_scenes.zip"), "/folder/lk_scenes.zip");
    // The last name needs its length to keep the zero byte inside. Two dots are refused even in
    // the middle of a name, as in a..b.
    for (std::string name : std::vector<std::string>{"", ".", "..", "../x", "a/b", "a\\b", "/etc", "a..b", {"a\0b", 3}})
        EXPECT_THROW(Files::Join("/folder", name), FileError) << name;
}

TEST_F(PreferencesTest, KindsStayApartAndSurviveARestart)
{
    Preferences::SetInt("level", -7);
    Preferences::SetFloat("volume", 0.1f);
    Preferences::SetText("name", "Zoë \"\n");
    Preferences::SetInt("../../key", 1);
    // C3 opens a two-byte UTF-8 character whose second byte is missing; it comes back as the
    // replacement character.
    Preferences::SetText("cut", "Zo\xC3");
    Preferences::SetInt("gone", 1);
    Preferences::Delete("gone");
    Preferences::Save();
    Frames(1);
    // Set after the save was written and lost by the restart, since no save follows in time.
    Preferences::SetInt("unsaved", 1);
    Restart();

    EXPECT_EQ(Preferences::GetInt("level"), -7);
    EXPECT_EQ(Preferences::GetFloat("volume"), 0.1f);
    EXPECT_EQ(Preferences::GetText("name"), "Zoë \"\n");
    EXPECT_TRUE(Preferences::Has("../../key"));
    EXPECT_EQ(Preferences::GetText("cut"), "Zo\uFFFD");
    EXPECT_FALSE(Preferences::Has("gone"));
    EXPECT_FALSE(Preferences::Has("unsaved"));
    // The key exists as an int, so asking for another kind gives the default.
    EXPECT_EQ(Preferences::GetFloat("level", 2), 2);
    EXPECT_EQ(Preferences::GetText("volume", "none"), "none");
    // A key has one kind at a time: the text replaces the int, and GetInt falls back to 5.
    Preferences::SetText("level", "high");
    EXPECT_EQ(Preferences::GetInt("level", 5), 5);

    // A pause writes the changes without a call to Save.
    App::SetPaused(true);
    Restart();
    EXPECT_EQ(Preferences::GetText("level"), "high");
    App::SetPaused(false);

    Preferences::SetText("level", "higher");
    Seconds(6); // and then the battery is empty
    Restart();
    EXPECT_EQ(Preferences::GetText("level"), "higher");
}

TEST_F(PreferencesTest, WhatTheDiskRefusedIsWrittenLater)
{
    // A file in place of the folder makes both stores fail to write. The token is not set again
    // afterwards, so it reaches the disk only if the store itself tries once more.
    Files::Write(Files::PersistentFolder(), "in the way");
    Preferences::SetInt("level", 1);
    Credentials::Set("token", "secret");
    Preferences::Save();
    Frames(2);
    ExpectError("preferences.json");
    ExpectError("credentials.json");
    Preferences::SetInt("level", 2);
    Files::Delete(Files::PersistentFolder());
    Seconds(6);
    Restart();
    EXPECT_EQ(Preferences::GetInt("level"), 2);
    EXPECT_EQ(Credentials::Get("token"), "secret");
}

TEST_F(PreferencesTest, APauseOvertakesASlowDisk)
{
    std::atomic<bool> isBusy = true;
    // Holds up the disk worker, so the save of level 1 stays queued behind it. The pause has to
    // store level 2 while the worker is still stuck, or this test would hang, and the late write
    // of 1 must not replace it.
    Worker::Disk().Do([&] { isBusy.wait(true); });
    Preferences::SetInt("level", 1);
    Preferences::Save();
    App::Step();
    Preferences::SetInt("level", 2);
    App::SetPaused(true);
    isBusy = false;
    isBusy.notify_all();
    App::SetPaused(false);
    Frames(1);
    Restart();
    EXPECT_EQ(Preferences::GetInt("level"), 2);
}

TEST_F(PreferencesTest, SecretsAreReadableByTheirOwnerOnly)
{
    Credentials::Set("token", "secret");
    Preferences::SetText("token", "other");
    Frames(1);
    Restart();
    EXPECT_EQ(Credentials::Get("token"), "secret");
    for (const std::string& path : Files::Find(Files::PersistentFolder())) {
        struct stat about;
        ASSERT_EQ(stat(path.c_str(), &about), 0);
        // The mask drops the file type bits; 0600 lets the owner read and write and nobody else do
        // anything.
        EXPECT_EQ(about.st_mode & 0777, 0600u) << path;
    }
    Credentials::Delete("token");
    EXPECT_EQ(Credentials::Get("token"), std::nullopt);
}

TEST_F(PreferencesTest, DamagedOnesAreKeptAside)
{
    // In turn: JSON cut short, a list at the top, a text among the numbers, and a number where the
    // texts belong. Each is moved aside unchanged and replaces the one kept in the round before.
    for (std::string_view damaged : {"{\"numbers\":{\"level\":", "[1]", "{\"numbers\":{\"level\":\"x\"}}", "{\"texts\":3}"}) {
        Files::Write(Path("preferences.json"), damaged);
        Restart();
        EXPECT_EQ(Preferences::GetInt("level", 1), 1);
        EXPECT_EQ(Files::Read(Path("preferences.json.damaged")), damaged);
        EXPECT_FALSE(Files::Exists(Path("preferences.json")));
    }
}
