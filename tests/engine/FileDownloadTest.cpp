/*
 * Downloads a small zip from a local server under various troubles and checks what is left on the
 * disk. Make builds a download, Finish sends it and waits for its end, and ExpectWhole checks the
 * target. The part file carries the progress from one download object to the next, so a fresh
 * object goes on where an earlier one stopped.
 */
#include "engine/net/FileDownload.h"

#include "engine/core/readers/Zip.h"
#include "engine/system/Files.h"
#include "localserver/LocalServer.h"
#include "tests/support/TestRun.h"

#include <unistd.h>

namespace {
const char kPath[] = "content/tables.zip";

struct FileDownloadTest : EngineTest {
    LocalServer server;
    const std::string bytes = MakeZip({{"a.txt", "the first entry"}, {"b.txt", "and the second"}});
    const std::string file = Files::TemporaryFolder() + "/downloads/tables.zip";

    FileDownloadTest() { server.Serve(kPath, bytes); }

    Ptr<FileDownload> Make(std::string_view version = "1")
    {
        Ptr<FileDownload> download = New<FileDownload>(server.Url(kPath), file, version);
        download->SetCheck(ZipArchive::IsWhole);
        return download;
    }
    Ptr<FileDownload> Finish(const Ptr<FileDownload>& download)
    {
        download->Send();
        EXPECT_TRUE(Until([&] { return download->IsDone(); }));
        return download;
    }
    void ExpectWhole()
    {
        EXPECT_EQ(Files::Read(file), bytes);
        // A single file in the folder means that the part file is gone, too.
        EXPECT_EQ(Files::Find(Files::TemporaryFolder() + "/downloads").size(), 1);
    }
};
} // namespace

TEST_F(FileDownloadTest, GoesOnFromAnyByte)
{
    Files::Write(file, "the old one");
    // Each round receives one byte more before the cut, so round 5 ends with 5 bytes on the disk.
    // The loop stops one short of the whole, which leaves a single byte for the last download.
    // Until then the old file must stay untouched.
    for (size_t have = 1; have < bytes.size(); have++) {
        server.Fail(kPath, Fault::CutAfter(1), 1);
        ASSERT_EQ(Finish(Make())->BytesOnDisk(), have);
        ASSERT_EQ(Files::Read(file), "the old one");
    }
    const Ptr<FileDownload> last = Finish(Make());
    EXPECT_EQ(last->Error(), "");
    EXPECT_EQ(last->BytesReceived(), 1);
    ExpectWhole();
}

TEST_F(FileDownloadTest, WhateverWasLeftOrAnsweredEndsInTheRightFile)
{
    const std::string half = bytes.substr(0, 100), length = "Content-Length: " + std::to_string(bytes.size()) + "\r\n\r\n";
    std::string flipped = half;
    // The length stays 100, so nothing but the content gives the damage away.
    flipped[40] ^= 1;
    const Fault none = Fault::After(0);
    const struct {
        const char* name;
        std::string left;
        Fault answer;
        bool failsOnce;
        // The Range header of the last request: null is not compared, and empty means the download
        // began from zero.
        const char* lastRange;
    } cases[] = {
        {"stopped behind the last byte", bytes, none, false, nullptr},
        {"longer than the file", bytes + "more", none, true, ""},
        {"a flipped bit", flipped, none, true, ""},
        {"an error page", half, Fault::WithStatus(503), true, "bytes=100-"},
        {"a server without ranges", half, Fault::Raw("HTTP/1.1 200 OK\r\n" + length + bytes), false, "bytes=100-"},
        {"another range", half, Fault::Raw("HTTP/1.1 206 Partial\r\nContent-Range: bytes 10-20/30\r\n" + length + bytes), true, ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Files::Delete(file);
        Files::Write(Make()->GetPartFile(), c.left);
        server.Fail(kPath, c.answer, 1);
        // A case that fails once must leave nothing at the target, and the next attempt must
        // succeed. After the 503 that attempt still asks from byte 100, but after the wrong range
        // it starts over.
        EXPECT_EQ(Finish(Make())->Error().empty(), !c.failsOnce);
        EXPECT_EQ(Files::Exists(file), !c.failsOnce);
        if (c.failsOnce) EXPECT_EQ(Finish(Make())->Error(), "");
        if (c.lastRange) EXPECT_EQ(server.LastHeader(kPath, "Range"), c.lastRange);
        ExpectWhole();
    }
}

TEST_F(FileDownloadTest, ANewVersionBeginsAnewAndTakesOver)
{
    Files::Write(Make("1")->GetPartFile(), "of the first version");
    // Without a reply the old download is still under way when the new version takes its place.
    server.Fail(kPath, Fault::NoReply, 1);
    const Ptr<FileDownload> old = Make("1");
    old->Send();
    Frames(3);
    EXPECT_EQ(Finish(Make("2"))->Error(), "");
    EXPECT_TRUE(old->IsAborted());
    ExpectWhole();
}

TEST_F(FileDownloadTest, TroubleWithTheDiskIsToldApart)
{
    const Ptr<FileDownload> full = Make();
    Files::MakeFolder(Files::TemporaryFolder() + "/downloads");
    // /dev/full fails every write for lack of space. A link does not create its folder, so that is
    // made first.
    ASSERT_EQ(symlink("/dev/full", full->GetPartFile().c_str()), 0);
    EXPECT_TRUE(Finish(full)->IsDiskFull());

    Files::DeleteFolder(Files::TemporaryFolder() + "/downloads");
    // A plain file now has the folder's name, so the part file cannot be created there. That gives
    // an error code, but not the one of a full disk.
    Files::Write(Files::TemporaryFolder() + "/downloads", "no folder");
    const Ptr<FileDownload> refused = Finish(Make());
    EXPECT_NE(refused->FileErrorCode(), 0);
    EXPECT_FALSE(refused->IsDiskFull());
    EXPECT_FALSE(Files::Exists(file));
}
