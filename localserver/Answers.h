#pragma once
#include "localserver/Call.h"

#include <span>
#include <variant>

// How the server answers one request. Each feature has a list of these in answers/.
struct Answer {
    // Method and path; "*" at the end stands for any rest.
    const char* request;
    // The messages as JSON, or "!" and then the whole body, or the function that answers.
    std::variant<const char*, void (*)(Call&)> reply;

    void Run(Call& call) const;
};
using Answers = std::span<const Answer>;
bool AddAnswers(Answers feature); // each enters its own: static const bool s_added = AddAnswers(kAnswers);

// For a tidy path; null when the game has no such request.
const Answer* FindAnswer(const std::string& method, const std::string& path);
std::vector<std::string> AnsweredPosts(); // their paths, in alphabetical order
// Whether the game may post to this path, although no feature has an answer for it.
bool IsUnansweredRequest(std::string_view path);

constexpr int64_t kSecondsPerDay = 86400;
int64_t NowSeconds();
inline int64_t DayOf(int64_t seconds) { return seconds / kSecondsPerDay; } // since 1970
inline int64_t Today() { return DayOf(NowSeconds()); }
int64_t NowMilliseconds();
void SetHoursAhead(int hours); // of the machine's clock
int HoursAhead();
void SetClock(int64_t milliseconds); // since 1970, in place of the machine's; 0 takes that one again
// As long as it lives, this thread reckons as at an earlier moment: for what was over then, and is settled only now.
class ClockAt {
public:
    explicit ClockAt(int64_t seconds);
    ~ClockAt();
    static int64_t SecondsBack();

private:
    const int64_t m_before;
};
std::string NewId();
// The content host is the same program under another name, so that it shows when the game sends it the player's login.
std::string ContentUrl(const Call& call, const std::string& path);
