#include "engine/render/PictureMemory.h"

#include <new>
#include <sys/mman.h>

PictureMemory::PictureMemory(size_t pixels) : m_size((pixels * sizeof(uint32_t) + 4095) / 4096 * 4096)
{
    constexpr size_t kLargePage = 2 << 20;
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
