#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"

#include <string>

class CSSData_R44;
class FactionFeudData;
class FreeCSSData_R44;
class GrabBagData;
class ICSSTour_R44;
class InventoryItem;
class RBEEventData;
class WrestlerData;

// Which superstars earn more in which contests, and where. Tours join it while their tables load, contests with their own table.
//
// Tiles ask for the contests of a superstar, or of what brings one: that is quick. The list of a contest's superstars is not: ask for it
// once, when a screen opens.
class CSSManager_R44 {
public:
    using Contests = List<Ptr<RBEEventData>>;

    // Those that run and in which the player takes part.
    static Contests GetRBEEventsForCSS(const WrestlerData& superstar);
    static Contests GetRBEEventsForCSS(std::string_view groupID);
    static Contests GetRBEEventsForCSS(const Ptr<InventoryItem>& item); // a poster, shards, points of a contest, or a token for a bag
    static Contests GetRBEEventsForCSS(const Ptr<GrabBagData>& bag);    // of all that could be in it
    static void SortInLootStore(Contests& events);                      // wrappers first, then the newest

    List<Ptr<CSSData_R44>> GetCSSDataList(std::string_view rbeID, const Ptr<FreeCSSData_R44>& freeCSSData); // the second may be none
    static bool IsRBEHasCSS(std::string_view rbeID);
    static bool IsRBEHasFreeCSS(std::string_view rbeID);

    void AddTour(std::string_view eventID, const Ptr<ICSSTour_R44>& tour);
    void RemoveTour(std::string_view eventID, const ICSSTour_R44& tour);
    void RemovePrevFFTour(const Ptr<FactionFeudData>& feud);
    const List<Ptr<ICSSTour_R44>>* GetTours(std::string_view eventID) const { return rbeDictTourData.Find(eventID); }
    void AddCSS(std::string_view cssID, const std::string& eventID);
    static void Register(const RBEEventData& event); // with all its superstars

private:
    Contests GetRBEEventsFromDictForCSS(std::string_view cssID) const;

    Map<std::string, List<Ptr<ICSSTour_R44>>> rbeDictTourData; // by event
    Map<std::string, List<std::string>> cssDictRBEData;        // ids of events, by superstar
};
