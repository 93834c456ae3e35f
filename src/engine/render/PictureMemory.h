#pragma once
#include <cstddef>
#include <cstdint>

// Room for the pixels of large pictures, clear at first. The machine's memory stands behind it only where it has been touched, in
// large pages if the system has them: to get a thousand small ones takes 1 to 4 ms.
class PictureMemory {
public:
    explicit PictureMemory(size_t pixels);
    PictureMemory(const PictureMemory&) = delete;
    ~PictureMemory();

    uint32_t* Get() const { return m_pixels; }

    // For a thread: has the system put clear memory behind the pixels, which otherwise holds up whoever touches them first.
    void Fetch(size_t first, size_t count) const;

private:
    size_t m_size; // in bytes
    uint32_t* m_pixels;
};
