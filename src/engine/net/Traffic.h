#pragma once
#include <cstdint>

// Lets a test wait until nothing moves on the network any more.
namespace Traffic {

// Looks at all sockets of a thread once more and answers how much the thread has done since it started.
using Look = uint64_t (*)(void* thread);

void Add(void* thread, Look look);
void Remove(void* thread);

// Says that another thread was given something to do; the threads that serve sockets do nothing by themselves.
void Touch();

// Whether any thread has done something since the last call. Loopback hands bytes over at once, so once this is
// false, nothing is under way but what a server holds back.
bool IsMoving();

} // namespace Traffic
