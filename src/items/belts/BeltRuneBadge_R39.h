#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"

#include <string>

class BeltItem_R39;
class BeltRuneManager_R39;
class RuneItem_R39;
class WrestlerItem;

// Which new belts and runes would help whom: the dots on superstars, on their buttons, and on the places and tiles themselves.
// What was there when its inventory was last opened is not new.
struct BeltRuneBadge_R39 {
    ENUM_IN_CLASS(BadgeType, None = 0, Belt = 2, Rune = 4, SkillRune = 8)
    ENUM_IN_CLASS(Location, None = 0, RosterButton, WrestlerPortrait, TitleButton, BeltButton, RuneButton, BeltSlot, BeltIndividual,
        RuneIndividual, SkillRuneButton)

    // How many superstars are looked at. With none, as the game ships, no dot shows.
    static inline int MaxWrestlerCheck = 0;

    static void UpdateBadgeDict(); // after a change that makes something useful
    // By location, `parameters` are the superstar, and for a place its id; or the id of the belt or rune.
    static bool ShouldShow(Location location, const List<std::string>& parameters);
    static void OnOpenInventory(BadgeType type);
    static void OnCloseInventory(BadgeType type);
    static void OnViewItem(BadgeType type, std::string_view id);
    static void ResetDictionary();
    static void UpdateRosterButton() {} // the roster's dot is drawn by BadgingSystemManager_R48

private:
    using Owners = Map<std::string, List<std::string>>;
    static List<Ptr<BeltItem_R39>> GetBeltsForBadgeCheck(const BeltRuneManager_R39& holdings);
    static List<Ptr<RuneItem_R39>> GetRunesForBadgeCheck(const BeltRuneManager_R39& holdings);
    static void Look(const WrestlerItem& superstar, const Ptr<BeltItem_R39>& worn, const List<Ptr<BeltItem_R39>>& belts,
        const List<Ptr<RuneItem_R39>>& runes);
    static void AddToDictionary(Map<std::string, int>& map, const std::string& superstar, BadgeType type);
    static void AddToDictionary(Owners& map, const std::string& key, const std::string& value);

    static inline Map<std::string, int> mWrestlers; // kinds of badges, by superstar
    static inline Owners mBelts, mRunes;            // whom they would help
    static inline Owners mBeltSlots;                // by superstar, the places of the belt that a new rune could fill
};
