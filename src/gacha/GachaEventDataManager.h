#pragma once
#include "data/ForgivingDataManager.h"
#include "gacha/GachaEventData.h"

// The gachas, and which of them the player sees.
class GachaEventDataManager : public ForgivingDataManager<GachaEventData> {
    TABLE_MANAGER(GachaEventDataManager)
public:
    // Those that are open or begin soon and have something to give, in the order of the file. The list is kept until one of them
    // begins or ends, or the next one comes into sight.
    List<Ptr<GachaEventStatus>> GetCurrentEvents();
    void ForceRefreshEvents();
    void ResetCacheEvents() { m_currentEvents.reset(); }
    List<Ptr<GachaEventData>> GetEventsWithBadge(); // not the free ones, and not the one of the first steps once they are over
    // Those in which contests look for their superstars.
    List<Ptr<GachaEventData>> GetCurrentEventsForCSS();

    static bool IsEventActive(const Ptr<GachaEventData>& event);
    static bool IsOfPlayersLeague(const GachaEventData& event); // each league has two of its own
    // Seconds until it begins, then until it ends, and below 0 after that.
    static int GetEventGachaTimeLeft(const Ptr<GachaEventStatus>& status);
    void ResetWeightTable();

private:
    void Clear() override;

    DateTime NextChange(const DateTime& now);

    std::optional<List<Ptr<GachaEventStatus>>> m_currentEvents;
    DateTime m_listedUntil;
};
