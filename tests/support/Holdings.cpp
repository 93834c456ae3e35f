#include "tests/support/Holdings.h"

#include "app/startup/SpindleLoadingUtils.h"
#include "data/DataManager.h"
#include "engine/render/Painter.h"
#include "engine/scene/Find.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <malloc.h>
#include <thread>
#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#endif

static long AllocatedBytes()
{
    Painter::Close(); // pages of pictures come and go by 16 MB, on the graphics card where there is one
#if __has_feature(address_sanitizer)
    return long(__sanitizer_get_current_allocated_bytes());
#else
    return long(mallinfo2().uordblks);
#endif
}

void Holdings::ListOpenFiles()
{
    files = {};
    sockets = 0;
    for (const std::filesystem::path& descriptor : std::filesystem::directory_iterator("/proc/self/fd")) {
        std::error_code closedMeanwhile;
        const std::string target = std::filesystem::read_symlink(descriptor, closedMeanwhile);
        if (target.starts_with("socket:")) sockets++;
        else if (!closedMeanwhile) files.Add(target);
    }
}

Holdings::Holdings() : objects(FindEveryObject().Count()), kilobytes(AllocatedBytes() >> 10)
{
    for (const TableEntry& entry : TableEntry::All()) {
        tables += entry.instance().IsLoaded();
        rows += entry.instance().GetDataCount();
    }
    SpindleLoadingUtils::CloseZips(); // which of them are kept open depends on the order in which the loads have ended
    const auto isBeingWritten = [](const std::string& file) { return file.ends_with(".new"); };
    for (int tries = 0; tries == 0 || (std::ranges::any_of(files, isBeingWritten) && tries < 500); ++tries) {
        if (tries > 0) std::this_thread::sleep_for(std::chrono::milliseconds(10)); // a worker closes it in a moment
        ListOpenFiles();
    }
    std::ranges::sort(files);
}

void Holdings::Print(const char* when) const
{
    std::printf("%s: %d objects, %d tables with %d rows, %d open files, %d sockets, %ld KB\n", when, objects, tables, rows, files.Count(),
        sockets, kilobytes);
}

void Holdings::ExpectNoMoreThan(const Holdings& before) const
{
    EXPECT_EQ(objects, before.objects);
    EXPECT_EQ(tables, before.tables);
    EXPECT_EQ(rows, before.rows);
    EXPECT_EQ(files, before.files);
    // Idle connections are kept, as many as there were requests at once, and each has its other end in this process.
    EXPECT_LE(sockets, before.sockets + 4);
    EXPECT_LE(kilobytes, before.kilobytes + 3072); // the test's own log grows, and what the server remembers of the chats
}
