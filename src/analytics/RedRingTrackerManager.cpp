#include "analytics/RedRingTrackerManager.h"

#include "analytics/LKAnalyticsManager.h"
#include "engine/core/List.h"
#include "engine/core/Reset.h"
#include "engine/system/Clock.h"
#include "net/SpindleNetworkManager.h"

#include <optional>

namespace {
struct RingWatch {
    std::string screen, location;
    float seconds = 0;
    int shows = 0;
};
struct RingWatches {
    List<RingWatch> all; // the last one counts

    const RingWatch* Current() const { return all.empty() ? nullptr : &all.back(); }
    void Register(RingWatch watch)
    {
        UnRegister(watch.screen);
        all.Add(std::move(watch));
    }
    void UnRegister(const std::string& screen)
    {
        all.RemoveIf([&](const RingWatch& one) { return one.screen == screen; });
    }
};
struct {
    RingWatches time, frequency;
    std::optional<double> shownSince;
    List<double> shows; // the latest ones
} s_ring;
const OnReload s_reset([] { s_ring = {}; });
} // namespace

void RedRingTrackerManager::TimeRegister(const std::string& screen, const std::string& location, float seconds)
{
    s_ring.time.Register({screen, location, seconds});
}
void RedRingTrackerManager::FrequencyRegister(const std::string& screen, const std::string& location, float seconds, int shows)
{
    s_ring.frequency.Register({screen, location, seconds, shows});
}
void RedRingTrackerManager::UnRegister(const std::string& screen, RedRingTrackerType type)
{
    (type == RedRingTrackerType::Time ? s_ring.time : s_ring.frequency).UnRegister(screen);
    if (s_ring.frequency.all.empty()) s_ring.shows.clear(); // the next one counts anew
}

static void ReportRing(const RingWatch& watch)
{
    const std::string requests = SpindleNetworkManager::HasInstance() ? SpindleNetworkManager::Instance()->GetRequestHistory() : "";
    LKAnalyticsManager::Report("red_ring_continuously", {{"trigger_location", watch.location}, {"red_ring_last_requests", requests}});
}

static bool IsShownTooLong()
{
    const RingWatch* watch = s_ring.time.Current();
    return watch && s_ring.shownSince && Clock::Real() - *s_ring.shownSince >= watch->seconds;
}

void RedRingTrackerManager::OnShowRedRing()
{
    const RingWatch* due = IsShownTooLong() ? s_ring.time.Current() : nullptr;
    s_ring.shownSince = Clock::Real();
    if (const RingWatch* watch = s_ring.frequency.Current()) {
        s_ring.shows.Add(Clock::Real());
        while (s_ring.shows.Count() > watch->shows) s_ring.shows.RemoveAt(0);
        if (!s_ring.shows.empty() && s_ring.shows.Count() >= watch->shows && Clock::Real() - s_ring.shows[0] <= watch->seconds) {
            s_ring.shows.clear();
            due = watch;
        }
    }
    if (due) ReportRing(*due);
}

void RedRingTrackerManager::OnHideRedRing()
{
    Update();
    s_ring.shownSince.reset();
}

void RedRingTrackerManager::Update()
{
    if (!IsShownTooLong()) return;
    s_ring.shownSince.reset();
    ReportRing(*s_ring.time.Current());
}
