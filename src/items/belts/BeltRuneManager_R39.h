#pragma once
#include "battle/rules/BoostQuery.h"
#include "engine/core/Enum.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "items/belts/RuneData.h"
#include "items/belts/RuneEnums.h"
#include "superstars/Forward.h"

class BeltItem_R39;
class RuneItem_R39;

// The belt of an opponent's superstar, with its buffs ready.
class BeltItemOpponent {
public:
    explicit BeltItemOpponent(const BeltItemOpponent* source) : item(source ? source->item : nullptr) {}
    explicit BeltItemOpponent(Ptr<BeltItem_R39> belt) : item(std::move(belt)) {}

    Ptr<BeltItem_R39> item;
    int TalentBoost = 0;
    BuffList ListBuff;
    void AddBuffData(const Ptr<BuffData>& buff) { ListBuff.Add(buff); }
    void AddBuffData(const BuffList& buffs) { ListBuff.AddAll(buffs); }
};

// The player's belts and runes.
class BeltRuneManager_R39 {
public:
    bool LoadDataFromLocalCache() // false when there is none
    {
        NOT_BUILT();
        return false;
    }
    bool LocalCacheNeedUpdated() const
    {
        NOT_BUILT();
        return true;
    }
    void ClearAllBeltRuneLocalCache() { NOT_BUILT(); }
    void UpdateLocalCacheAfterGotReward(bool) { NOT_BUILT(); }
    int64_t LocalLastUpdatedTime = 0;
    List<Ptr<BeltItem_R39>> BeltItems;

    void AddBeltItem(const Ptr<BeltItem_R39>& belt, bool isNew, bool fromServer) { NOT_BUILT(); }
    void AddRuneItem(const Ptr<RuneItem_R39>& rune, bool isNew, bool fromServer, bool updatesUI) { NOT_BUILT(); }
    void AddDebugRuneItem(const Ptr<RuneItem_R39>& rune) { NOT_BUILT(); }
    Ptr<RuneItem_R39> GetRuneItem(std::string_view id) const
    {
        NOT_BUILT();
        return nullptr;
    }
    // The buffs of a superstar's belt and runes; and those of a belt that is not the player's, added to a list.
    static BuffList GetBeltRuneBuffs(const WrestlerItem& wrestler, bool isOpponent);
    static void GetBeltRuneBuffsOfBeltItem(BuffList& buffs, const BeltItem_R39& belt, const List<Ptr<RuneItem_R39>>& runes);

    bool IsFinishTutorial(BeltTutorial tutorial) const
    {
        NOT_BUILT();
        return false;
    }
    bool ShouldShowTutorial(BeltTutorial tutorial) const
    {
        NOT_BUILT();
        return false;
    }

    void UpdateBeltItemSSID(std::string_view before, std::string_view now) { NOT_BUILT(); }
    Ptr<BeltItem_R39> GetSsBelt(const WrestlerItem& wrestler) const
    {
        NOT_BUILT();
        return nullptr;
    }
};
