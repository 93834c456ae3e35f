#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "items/belts/plates/RuneData.h"
#include "items/belts/plates/RuneEnums.h"
#include "superstars/Forward.h"

#include <optional>

class BeltItem_R39;
class Image;
class LKOpponentData;
class RuneItem_R39;
class SceneObject;
class Sprite;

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
    void SetBuffRuneOpponent(const Ptr<RuneItem_R39>& rune); // into its place on the belt
};

// The player's belts and runes. The server owns them and decides each change: this asks for it, and applies the replies.
//
// A source file for each topic: the headings below are their names.
class BeltRuneManager_R39 {
public:
    using Belts = List<Ptr<BeltItem_R39>>;
    using MessageCallback = Callback<bool, const Value&>;

    static const Ptr<BeltRuneManager_R39>& GetBeltRuneManager(); // of the present profile

    // ---- BeltRuneManager_R39: what there is
    Map<std::string, Ptr<BeltItem_R39>> allBelts; // in the order in which they came
    Map<std::string, Ptr<RuneItem_R39>> runeDict;
    Map<std::string, Ptr<RuneItem_R39>> buffRuneDict, skillRuneDict;                          // the same by kind
    Ptr<BeltItem_R39> GetBeltItemById(std::string_view id) const { return allBelts.Get(id); } // none for an unknown one
    Ptr<RuneItem_R39> GetRuneItem(std::string_view id) const { return runeDict.Get(id); }
    const Map<std::string, Ptr<RuneItem_R39>>& GetAllRune() const { return runeDict; }
    List<Ptr<RuneItem_R39>> GetRune(RuneType type) const;
    Ptr<BeltItem_R39> GetSsBelt(const WrestlerItem& wrestler) const; // that the superstar wears; may be none
    Ptr<BeltItem_R39> GetSsBelt(std::string_view superstarId) const;
    // These are made when they are asked for, and kept until a belt comes, goes or changes its wearer.
    const Map<std::string, Ptr<BeltItem_R39>>& ListBeltEquipped() const; // by superstar
    const Belts& ListBeltAvailable() const;                              // nobody wears them
    const List<std::pair<std::string, Belts>>& ListBeltByRarity() const; // the best first
    void ResetBeltFilterTemp();
    // Whether it has the stars for the belt, or without one for any belt.
    static bool isSsCanEquipBelt(const WrestlerItem& wrestler, const BeltItem_R39* belt = nullptr);

    int beltExtendSlot = 0, runeExtendSlot = 0; // places bought
    int TotalSRCRegenCalled = 0;                // requests in a row for the next filling of the skill runes' currency
    int beltInventorySlot() const;
    int runeInventorySlot() const;

    // Those that went to the mail are reported, but not added.
    void AddBeltItem(const Ptr<BeltItem_R39>& belt, bool isNew, bool dispatchRosterBadge);
    void AddRuneItem(const Ptr<RuneItem_R39>& rune, bool earning, bool isNew, bool dispatchRosterBadge);
    void AddRuneToDict(const Ptr<RuneItem_R39>& rune, bool setIsDirty);                                 // unless it is of no known kind
    void AddDebugRuneItem(const Ptr<RuneItem_R39>& rune) { AddRuneToDict(rune, /*setIsDirty=*/false); } // the server never hears of it
    void RemoveBelt(std::string_view id);
    void RemoveRune(std::string_view id, bool dust); // whether it was sold
    void RemoveArrayRune(const List<std::string>& ids, bool dust);
    void UpdateBeltItemSSID(std::string_view before, const Ptr<WrestlerItem>& now); // the superstar has got another row
    void SeenAllBelt();
    void RemoveAllBelts(); // for developers
    void RemoveAllRunes(RuneType type);

    static bool IsFinishTutorial(BeltTutorial tutorial);
    static bool ShouldShowTutorial(BeltTutorial tutorial);
    static void SetTutorialActived(BeltTutorial tutorial);
    // What the currency of skill runes is filled up to, and the most that one may hold.
    static void GetSkillRuneCurrencyConfig(int& resetValue, int& maxValue);
    static void OnShowTooltipBeltCurrencyClicked(const Ref<SceneObject>& target);
    static void OnShowTooltipRuneCurrencyClicked(const Ref<SceneObject>& target);

    // The pictures of tiles. One that has been shown before comes at once, unless it was not to be kept.
    void LoadODL(const std::string& path, const Ref<Image>& image, bool cacheImage);
    void AddCacheSprite(const std::string& path, const Ptr<Sprite>& sprite);
    Ptr<Sprite> GetCacheSprite(std::string_view path) const { return runeInventoryCacheSprite.Get(path); }

    // ---- BeltRuneRequests: each asks first whether the player can pay. A refused one sends nothing.
    bool EquipOrUnEquipBelt(const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& wrestler, MessageCallback done);
    int CostOfBelt(const BeltItem_R39& belt, const WrestlerItem& wrestler) const; // to put it on, or off when he wears it
    void DustingBelts(const Belts& belts, MessageCallback done);
    void DustRunes(const List<Ptr<RuneItem_R39>>& runes, MessageCallback done);
    void ExtendBeltInventorySlot(MessageCallback done, bool isFromMailbox);
    void EquipRune(
        const Ptr<RuneItem_R39>& rune, const Ptr<RuneItem_R39>& replaced, const Ptr<BeltItem_R39>& belt, MessageCallback done = nullptr);
    void UnequipRune(const Ptr<RuneItem_R39>& rune, MessageCallback done);
    std::string UnequipCurrencyID; // of the last rune that was put on; with its price, and what the player had
    int CostEquipRune = 0, CostUnEquipRune = 0;
    int64_t CurrentCurrencyValue = 0;
    Map<std::string, int> CostDustingBelts; // what those of the last sale bring

    // ---- BeltRuneMessages: the server's replies
    void UpdateBeltDataAfterEquipOrUnEquip(const Value& reply);
    void UpdateRuneDataAfferEquip(const Value& reply);
    void UpdateRuneDataAfterUnEquip(const Value& reply);
    void UpdateBeltItem(const Value& reply);
    void OnUpgradeRuneSuccess(const Value& rune, int talentBoost);

    // ---- BeltRuneCache: a file that spares the next start the request for all of it
    void UpdateData(const Value& holdings, bool updateLocalCache, bool isFromServer); // throws for a cache that cannot be understood
    bool LoadDataFromLocalCache(); // false when there is none, or somebody has changed it
    bool LocalCacheNeedUpdated();
    void UpdateLocalCacheAfterUpdatingBR();
    void UpdateLocalCacheAfterGotReward(bool forceUpdate); // nothing is written when no reward was for here
    void ClearAllBeltRuneLocalCache();
    static int64_t LocalLastUpdatedTime();     // the server's stamp of what the cache knows
    static int64_t LocalLatesGetAllDataTime(); // when all of it was fetched; Unix seconds
    static std::string cachedDirectory();      // these two are paths
    static std::string cachedFilePath();
    static std::string GenerateMD5Hash(std::string_view bytes); // upper-case hexadecimal

    // ---- BeltRuneBuffs
    // The buffs of a superstar's belt and runes; and those of a belt that is not the player's, added to a list.
    static BuffList GetBeltRuneBuffs(const WrestlerItem& wrestler, bool is_opponent);
    static std::string GetBeltRuneBuffs_STS(const WrestlerItem& wrestler, bool isOpponent); // as the battle's server reads them
    static void GetBeltRuneBuffsOfBeltItem(BuffList& buffs, const BeltItem_R39& belt, const List<Ptr<RuneItem_R39>>& runes);
    static inline bool DEBUG_SKILL_RUNE = false; // for developers: everybody has one more effect
    static void AddDebugSkillRuneEffect(BuffList& buffs, std::string_view effectId, std::string_view iconPath);
    static void GetBeltRuneDataOfOpponent(LKOpponentData& opponent, const Value& record); // as the server describes him

private:
    Value GenerateDictionaryFromData() const;
    void SaveDataToLocalCache(const Value& holdings);
    void MarkCacheAsCurrent();
    void UpdateListNew();

    bool mIsDirty = false; // a reward has come since the cache was written
    mutable std::optional<Map<std::string, Ptr<BeltItem_R39>>> _listBeltEquipped;
    mutable std::optional<Belts> _listBeltAvailable;
    mutable std::optional<List<std::pair<std::string, Belts>>> _listBeltByRarity;
    Map<std::string, Ptr<Sprite>> runeInventoryCacheSprite; // by path
};
