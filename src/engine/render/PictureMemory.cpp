#include "engine/render/PictureMemory.h"

#include <new>
#include <sys/mman.h>

static constexpr size_t kPage = 4096, kLargePage = 2 << 20;

// The picture of a whole screen is a little smaller than a large page, and gets it all.
static size_t WholePages(size_t bytes)
{
    const size_t page = bytes > kLargePage / 2 ? kLargePage : kPage;
    return (bytes + page - 1) / page * page;
}

PictureMemory::PictureMemory(size_t pixels) : m_size(WholePages(pixels * sizeof(uint32_t)))
{
    void* const room = mmap(nullptr, m_size + kLargePage, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
    if (room == MAP_FAILED) throw std::bad_alloc();
    // Only what begins where a large page does can lie in some. The rest goes back.
    char* const start = static_cast<char*>(room);
    const size_t before = -reinterpret_cast<uintptr_t>(start) % kLargePage;
    if (before > 0) munmap(start, before);
    munmap(start + before + m_size, kLargePage - before);
    madvise(start + before, m_size, MADV_HUGEPAGE);
    m_pixels = reinterpret_cast<uint32_t*>(start + before);
}

PictureMemory::~PictureMemory() { munmap(m_pixels, m_size); }

void PictureMemory::Fetch(size_t first, size_t count) const { madvise(m_pixels + first, count * sizeof(uint32_t), MADV_POPULATE_WRITE); }
