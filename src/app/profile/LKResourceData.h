#pragma once
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "superstars/Forward.h"

#include <array>
#include <optional>

class BeltRuneManager_R39;
class FlagManager;
class LKAnalyticsTransaction;
class MomentPosterItem;
class PlayerLeagueManager;
class QuestData;
class RewardEntry;
class RuneItem_R39;
class SortEntry;
class Sprite;
class TokenData;
enum class SpecialMatchType : int;

// What the player owns: a mirror of what the server has told. Features change it ahead of the server when they spend or grant;
// the next word of the server replaces what stands here. A source file for each topic: the headings below are their names.
class LKResourceData {
public:
    using Transaction = const Ptr<LKAnalyticsTransaction>&; // why something changes, for the reports

    static constexpr int TOTAL_AMBUSH_TICKET = 3; // kinds of tickets that clear a quest

    int PosterInventorySpace = 0;
    List<Ptr<WrestlerItem>> Wrestlers; // in the server's order until sorted; line-ups hold the same objects
    List<Ptr<BadgeItem>> Badges;
    Map<Ptr<TokenData>, int> Tokens;
    Map<Ptr<PosterData>, int> Posters;
    Map<std::string, int> Color_TP_Pools; // by the colour's name
    List<Ptr<SkinData>> Skins;
    List<Ptr<MomentPosterItem>> MomentPosters;
    Ptr<MomentPosterItem> currentMomentPosterItem; // opened last
    bool shouldCheckAutoConvertMomentToken = false;
    List<Ptr<SortEntry>> WrestlerSorts;
    uint32_t HealthPackLastUpdated = 0; // Unix seconds; 0: not known yet
    Ptr<FlagManager> playerFlagManager;
    Map<std::string, uint32_t> RegenerationCurrencyTimers; // when each last grew
    Map<std::string, Ptr<Sprite>> strapPortraitCacheSprite;

    Event<> TokenInventoryChanged, OnFactionTokenConsumed;
    Event<const Ptr<WrestlerItem>&> onWrestlerUpdated; // built or changed by the server

    // ---- LKResourceData
    void LoadFromDict(const Value& section); // of the saved document
    void DeserializeBadges(const Value& list);
    void DeserializeWrestlerSorts(const Value& list);
    void DeserializeWrestlers(const Value& list); // the whole roster
    void DeserializePosters(const Value& list);
    void DeserializeTokens(const Value& list);
    void InitUserFlags(const Value& flags);
    const Ptr<BeltRuneManager_R39>& GetBeltRuneManager();
    void InitBeltRuneManager();
    Ptr<RuneItem_R39> GetRuneItem(std::string_view id);
    void AddDebugRuneData(const Ptr<RuneItem_R39>& rune);
    const Ptr<PlayerLeagueManager>& GetPlayerLeagueManager();
    bool HasPlayerLeagueManager() const { return bool(m_league); }
    static bool IsBlockComplete(std::string_view tutorialBlock);

    // ---- PlayerCurrencies
    const Map<std::string, int64_t>& CurrencyInventory() const { return m_currencies; }
    void SetCurrencyInventory(Map<std::string, int64_t> amounts); // all of them
    int64_t GetCurrencyAmount(std::string_view id) const { return m_currencies.Get(id); }
    int64_t SoftCurrency() const { return GetCurrencyAmount("SoftCurrency"); }
    int64_t HardCurrency() const { return GetCurrencyAmount("HardCurrency"); }
    int PVPCurrency() const { return int(GetCurrencyAmount("PVPCurrency")); }
    int FightCardGenericCurrency() const { return int(GetCurrencyAmount("FightCardGenericTicket")); }
    int AllianceCurrency() const { return int(GetCurrencyAmount("AllianceCurrency")); }
    int HealthPack() const { return int(GetCurrencyAmount("HealthPack")); }
    int64_t WrestlerInventorySpace() const { return GetCurrencyAmount("WrestlerInventorySlot"); }
    int FactionCurrency() const { return int(GetCurrencyAmount("FactionCurrency")); }
    int FactionRushToken() const { return int(GetCurrencyAmount("FactionMissionRushToken")); }
    int VersusCurrency() const { return int(GetCurrencyAmount("VSC")); }
    int64_t RunesCurrency() const { return GetCurrencyAmount("BuffRuneCurrency"); }
    int64_t BeltCurrency() const { return GetCurrencyAmount("StrapCurrency"); }
    int64_t SkillRuneCurrency() const { return GetCurrencyAmount("SkillRuneCurrency"); }
    int64_t Get_HSF_Currency(GemType wrestlerClass) const;
    int64_t Get_HSF_Currency(std::string_view id) const { return GetCurrencyAmount(id); }
    int GetAdvancedCurrencyR47(std::string_view id) const { return int(GetCurrencyAmount(id)); }
    int64_t GetGachaTokenCount() const;
    int64_t GetActiveGachaTokenCount() const; // pulls that the player can pay for
    int64_t GetItemAmount_r25(const RewardEntry& reward) const;
    std::array<int64_t, TOTAL_AMBUSH_TICKET> GetAutoClearTicketsAmount() const;
    bool IsWrestlerInventorySpaceFull() const { return Wrestlers.Count() >= WrestlerInventorySpace(); }
    int64_t GetWrestlerInventoryPurchaseCost() const;

    void SetCurrencyToInventoryLocal(
        std::string_view id, int64_t amount, Transaction why, bool ignoreToast = false, std::optional<double> value = {});
    void AddCurrencyToInventoryLocal(
        std::string_view id, int64_t delta, Transaction why, bool ignoreToast = false, std::optional<double> value = {});
    void ConsumeCurrencyFromInventoryLocal(std::string_view id, int64_t delta, Transaction why, std::optional<double> value = {});
    void AddHealthPackLocal(int count, Transaction why) { AddCurrencyToInventoryLocal("HealthPack", count, why); }
    void AddWrestlerInventorySlotsLocal(int count, Transaction why) { AddCurrencyToInventoryLocal("WrestlerInventorySlot", count, why); }

    int GetTPValue(GemType color) const { return GetColorTP(color); }
    int GetColorTP(GemType color) const;
    void SetColorTPToInventory(std::string_view color, int amount, Transaction why, std::optional<double> value = {});
    void AddColorTPToInventory(std::string_view color, int amount, Transaction why);

    uint32_t GetRegenerationCurrencyLastUpdatedTime(std::string_view id) const { return RegenerationCurrencyTimers.Get(id); }
    int64_t GetTimeToRefillRegenerationCurrency(std::string_view id, int minutes) const; // 0: not known; -1: due
    void UpdateHealthPackUpdatedTime(uint32_t time);
    int64_t GetTimeToRefillHealthPack() const;
    uint32_t GetTimeToRefillFightTickets() const;
    int GetHealthPackCapacity() const;
    bool IsHealthPackBankMax() const { return HealthPack() >= GetHealthPackCapacity(); }
    bool IsFightTicketBankMax() const;

    // Updates the inventory's badge once the badge system is there, once for all changes of a frame.
    void GetPlayerInventoryBadge_R51(bool isOpen, std::string_view openID);
    void UpdateInventoryRelatedStackCounts(bool isOpen, std::string_view openID) { GetPlayerInventoryBadge_R51(isOpen, openID); }
    int GetTotalInventoryStackCount_r12(bool isBadgeR51, bool isOpen, std::string_view openID);
    int64_t GetTotalInventoryStackCount() const;
    void SetLocalPushNotification();

    // ---- PlayerItems: posters, tokens, skins, badges, shards, and what the server says about them
    void ProcessUpdateInventory(const Value& update, Transaction why);
    void SetPosterToInventory(std::string_view id, int64_t amount, Transaction why, std::optional<double> value = {});
    void AddPosterLocal(const Ptr<PosterData>& poster, int count, Transaction why);
    void RemovePosterLocal(const Ptr<PosterData>& poster, int count, Transaction why);
    int GetPosterCount(const Ptr<PosterData>& poster) const { return poster ? Posters.Get(poster) : 0; }
    int GetTotalPosterCount() const;
    void UpdatePosterStackCount() {}
    void SetTokenToInventory(std::string_view id, int64_t amount, Transaction why, std::optional<double> value = {});
    void AddTokenLocal(const Ptr<TokenData>& token, int delta, Transaction why);
    void RemoveTokenLocal(const Ptr<TokenData>& token, int count, Transaction why);
    int GetTokenCount(const Ptr<TokenData>& token) const { return token ? Tokens.Get(token) : 0; }
    int GetAllTokenCount() const;
    void MarkTokensAsUpdated() { TokenInventoryChanged(); }
    void AddSkinsLocal(const List<Ptr<SkinData>>& skins, Transaction why, std::optional<double> value = {});
    void RemoveSkinsLocal(const List<std::string>& ids, Transaction why);
    void AddBadge(const Ptr<BadgeItem>& badge, Transaction why);
    void RemoveBadge(const Ptr<BadgeItem>& badge, Transaction why);
    Ptr<BadgeItem> GetBadge(int uniqueId) const;
    void R29_AddShards(std::string_view stashId, int64_t amount, Transaction why);
    void SetSSTPToInventory(std::string_view groupId, int amount, Transaction why);
    void CacheShardConversionTransaction(Transaction why);
    void TrySendShardConversionTransaction(int before, int after);
    void AddRewardInventoryItemLocal(const RewardEntry& reward, Transaction why, bool addToCollectedList);
    bool IsInventoryItemAlreadyCollected(const RewardEntry& reward) const;
    bool IsInventoryItemAlreadyCollected(std::string_view id) const;
    void AddInventoryItemToCollectedList(const RewardEntry& reward);
    void AddInventoryItemToCollectedList(std::string_view id);

    // ---- ResourceMessages: new totals from the server, which are no gains. Unknown items are skipped.
    void SetCurrency(std::string_view id, int64_t amount);
    void SetToken(std::string_view id, int64_t amount);
    void SetPoster(std::string_view id, int64_t amount, bool isLogin);
    void SetColorPools(const Value& points); // by "TP_Color_" and the colour's name

    // ---- PlayerRoster: the chosen superstar, look-ups, equipment
    Ptr<WrestlerItem> GetCurrentWrestler();
    Ptr<WrestlerItem> GetSecondWrestler() const;
    Ptr<WrestlerItem> GetThirdWrestler(std::string_view secondId) const;
    void SetCurrentWrestler(const Ptr<WrestlerItem>& wrestler, int slot = 0, bool skipJQVSVerification = false);
    void OverwritePlayerWrestlers(const Ptr<WrestlerItem>& wrestler); // after it got a new form
    Ptr<WrestlerItem> GetPrevWrestler();
    Ptr<WrestlerItem> GetNextWrestler();
    bool IsWrestlerSelected(const WrestlerItem& wrestler) const;
    bool IsWrestlerSetInStateData(const WrestlerItem& wrestler) const;
    bool HasWrestlersCanFightTheQuest(const QuestData& quest) const;
    Ptr<WrestlerItem> GetWrestler(std::string_view id) const; // by either id
    Ptr<WrestlerItem> GetWrestlerFromFormId(std::string_view rowId) const;
    Ptr<WrestlerItem> GetWrestlerFromGroupId(std::string_view groupId) const;
    Ptr<WrestlerItem> GetWrestlerBySSGroupID(std::string_view groupId) const;
    Ptr<WrestlerItem> GetHighestTalentSS() const;
    int GetTotalTalentOfAllWrestlers() const;
    int GetTotalTalentOfWrestlersOnTeam(bool isPlayer) const;
    static int CompareTalentWrestler(const WrestlerItem& a, const WrestlerItem& b);
    List<Ptr<WrestlerItem>> GetNumberStrongestSuperStars(int count) const; // 0: all
    List<Ptr<WrestlerItem>> GetWrestlersForBeltRuneBadgeCheck(int max) const;
    void SortWrestlerInventory();
    void SortBadgeInventory() {}

    // Without a superstar, of the current one.
    bool IsCardEquiped(const Ptr<AbilityItem>& move, Ptr<WrestlerItem> wrestler = nullptr);
    void EquipCard(const Ptr<AbilityItem>& move, int slot, Ptr<WrestlerItem> wrestler = nullptr);
    void UnequipCard(const Ptr<AbilityItem>& move, int slot, Ptr<WrestlerItem> wrestler = nullptr);
    void UnequipCardOnSlot(int slot, Ptr<WrestlerItem> wrestler = nullptr);
    int GetEquipedSlotForCard(const Ptr<AbilityItem>& move, Ptr<WrestlerItem> wrestler = nullptr);
    int GetAvailableSlot(Ptr<WrestlerItem> wrestler = nullptr);
    Ptr<AbilityItem> GetWrestlerCard(std::string_view wrestlerId, std::string_view moveId) const;
    void LearnMove(int slot, const Ptr<AbilityItem>& move);
    bool IsBadgeEquiped(const Ptr<BadgeItem>& badge, Ptr<WrestlerItem> wrestler = nullptr);
    void EquipBadge(const Ptr<BadgeItem>& badge, int slot, Ptr<WrestlerItem> wrestler = nullptr);
    void UnequipBadge(const Ptr<BadgeItem>& badge, int slot, Ptr<WrestlerItem> wrestler = nullptr);
    int GetEquipedSlotForBadge(const Ptr<BadgeItem>& badge, Ptr<WrestlerItem> wrestler = nullptr);
    bool IsBadgeEquipedByAnyWrestler(const BadgeItem& badge) const;
    List<Ptr<BadgeItem>> GetAllUnequipedBadges(int shapeFilter = -1) const;
    void EvoWrestlerToNextTierOrRarity(); // the current one
    void RecoverFromInjury(const Ptr<WrestlerItem>& wrestler, bool fullHealth);

    // ---- PlayerRosterUpdates: what the server says about superstars
    void RecruitWrestler(const std::string& posterId, Callback<bool, const Value&> callback);
    void RecruitWrestlerR49(const std::string& posterId, Callback<bool, const Value&> callback, bool recruitByShard);
    void ProcessRecruitWrestler(const Value& record, Transaction why);
    bool ProcessUpdateWrestler(const Value& record); // whether its talent changed
    bool ProcessUpdateWrestler(const Value& record, const Ptr<WrestlerItem>& wrestler);
    void ProcessRemoveWrestler(const Value& record, Transaction why);
    void RollbackWrestlerOnEndMatchError(const Value& records);
    void ReplaceWrestler(const Ptr<WrestlerItem>& wrestler);           // the owned one of its group, wherever that stands
    Ptr<WrestlerItem> SwapWrestler(const Ptr<WrestlerItem>& wrestler); // the same in the roster alone; answers the old one
    void AddWrestlerLocal(const Ptr<WrestlerItem>& wrestler, Transaction why);

    // ---- PlayerMomentPosters
    struct MomentTokenConvertInfo {
        Ptr<CurrencyData> Currency;
        int ConversionRate = 0;
    };
    void GetMomentPosters();
    void ParseMomentPosters(const Value& states); // by poster id
    void UpdateMomentPosterActivated(const Value& ids);
    void UpdateMomentPosterRarity(const Value& rarities);
    void UnlockMomentPoster(const Value& states); // of one poster
    void LevelUpMomentPoster(const Value& states, int previousLevel);
    List<std::string> GetInactiveMomentPosterIDs() const;
    List<std::string> GetReadyToActiveMomentPosterIDs() const;
    void AnnounceReadyMomentPosters(const List<std::string>& inactiveBefore) const;
    void UpdateMomentPosterWrestler(); // the roster changed
    List<Ptr<WrestlerItem>> GetBoostedWrestersByMomentPoster() const;
    List<Ptr<WrestlerItem>> GetNonBenefitWrestlerByMomentPoster() const;
    List<MomentTokenConvertInfo> GetRedundantMomentPosterTokens() const;
    std::string GetMomentPosterTabTitle(int tabType) const;

private:
    void CheckCurrencyForGacha(std::string_view id, int64_t delta, bool isAdd);
    void SelectFirstIfNone();

    Map<std::string, int64_t> m_currencies;
    Ptr<BeltRuneManager_R39> m_belts;
    Ptr<PlayerLeagueManager> m_league;
};
