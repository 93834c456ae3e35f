#pragma once
#include "engine/core/Event.h"
#include "engine/core/Value.h"
#include "items/flags/FlagSlot.h"

class FlagUI;

// The flags and slots of one player or foe: what they bring into a battle, and what the screens offer.
class FlagManager {
public:
    using Boosts = List<Ptr<BoostItem>>;
    using Flags = List<Ptr<UserFlagData>>;
    using Slots = List<Ptr<FlagSlot>>;
    using FlagListener = Callback<Ptr<UserFlagData>>;
    using SlotListener = Callback<Ptr<FlagSlot>>;
    using UpgradeListener = Callback<Ptr<FlagData>, Ptr<UserFlagData>>;      // the row of the level before, and the flag
    using ExpireListener = Callback<Ptr<UserFlagData>, Ptr<FlagSlot>, bool>; // true: it is shown at the top of the list

    static constexpr std::string_view ViewedFlagKey = "ViewedFlagID"; // the preference that lists the flags seen
    // The second target of these tutorial steps is the slot, or the flag, that the tutorial uses.
    static constexpr std::string_view tutorialStepForFlagSlot = "PerkR24_Step4_ForceTapUnlockButton";
    static constexpr std::string_view tutorialStepForFlag = "PerkR24_Step10_ForceTapUnlockFlag";
    static constexpr std::string_view tutorialStepForEquip = "PerkR24_Step14_ForceTapEquipFlag";

    explicit FlagManager(const Value& state);                          // as the server sends it; what the tables lack is dropped
    explicit FlagManager(Flags flags) : userFlags(std::move(flags)) {} // foes of the campaign need no slots

    // ---- What is owned
    Ptr<UserFlagData> GetUserFlag(std::string_view id) const;
    Ptr<FlagSlot> GetFlagSlot(std::string_view id) const;
    Slots GetFlagSlotByGameMode(FlagEffectType mode) const; // those with a flag that counts
    bool IsFlagEquiped(const Ptr<UserFlagData>& flag) const;

    bool CanStartFlagTutorial() const;

    // ---- What is on offer
    List<Ptr<FlagUI>> GetAllAvailableFlag(FlagEffectType mode, FlagDurationType duration) const; // neither equipped nor expired
    List<Ptr<FlagSlotData>> GetAllAvailableSlot() const;
    static Flags GetAllNextFlag(const FlagData& row); // its higher levels, rising
    static Ptr<FlagData> GetNextLevelFlag(const FlagData& row);
    static bool IsFlagMaxLevel(const FlagData& row) { return GetAllNextFlag(row).empty(); }
    static Flags& SortUserFlagLevel(Flags& flags);
    static bool IsEnoughCurrencyFlag(const FlagData& row);
    static bool IsEnoughCurrencySlot(const FlagSlotData& row);
    static bool IsEnoughLevelSlot(const FlagSlotData& row);

    // ---- In a battle, the equipped flags of a person count; against a faction's boss none do.
    Boosts GetUserFlagBoosts(FlagEffectType mode) const;
    List<Ptr<BoostData>> GetUserFlagBoostsForSpeedUp(FlagEffectType mode) const;
    Boosts GetUserFlagBoostsForReplay() const; // of every slot, also of flags that have expired since
    List<Ptr<FlagData>> GetUserFlagIcon(FlagEffectType mode) const;
    List<std::string> GetUserFlagDec(FlagEffectType mode) const; // text keys
    // Of a foe in the campaign all flags count, whatever the mode.
    Boosts GetAIFlagBoosts(FlagEffectType) const;
    List<Ptr<FlagData>> GetAIFlagIcon(FlagEffectType) const;
    List<std::string> GetAIFlagDec(FlagEffectType) const;
    static Boosts FilterFlagBoost(const Boosts& boosts); // of equal ones the strongest
    static bool IsRevertBoost(const BoostItem& boost);   // it is the stronger the lower its value is

    // ---- Changes
    void AddFlag(const Ptr<UserFlagData>& flag);                            // unless it is owned already
    Ptr<UserFlagData> UpdateFlagDataToNewLevel(const Ptr<FlagData>& level); // none when it is not owned
    Ptr<FlagSlot> AddFlagSlot(const Ptr<FlagSlotData>& row);                // none when it is owned already
    void UpdateExpireFlag(const Ptr<UserFlagData>& flag, const Ptr<FlagSlot>& slot, bool isTop);
    void ClearFlags();
    void ClearSlots();
    void FakeUserData(); // for developers

    // ---- FlagActions: what the player does. The server answers while the player waits. In the tutorial of the flags everything
    // happens at once, with the tutorial's own flag and slot.
    void PurchaseFlag(const Ptr<FlagData>& row); // its lowest level
    void UpgradeFlag(const Ptr<FlagData>& next);
    void EquipFlag(const Ptr<FlagSlot>& slot, const Ptr<UserFlagData>& flag);
    void UnequipFlag(const Ptr<FlagSlot>& slot);
    void UnlockFlagSlot(const Ptr<FlagSlotData>& row);
    void SaveVersusFlags() const;                        // for opponents
    static void AskAgainIfExpired();                     // the server takes away what has run out, and then it is on offer again
    static bool IsTaught();                              // the tutorial of the flags runs
    static std::string GetTaught(std::string_view step); // the flag or slot of one of its steps; empty without that

    // What the server answers
    void OnPurchaseFlagCallback(const Value& news);
    void OnUpgradeFlagCallback(const Value& news);
    void OnEquipFlagCallback(const Value& news);
    void OnUnequipFlagCallback(const Value& news);
    void OnUnlockFlagSlotCallback(const Value& news);
    void OnReduceTimeFlagCallback(const Value& news);
    void AddGrantedFlags(const Value& flags); // to developers, by id
    void AddGrantedSlots(const Value& slots);

    // ---- The equipped flags of one mode, in the form that the constructor reads
    std::string GenerateVersusFlagData() const; // as JSON, for opponents
    Value GenerateFlagDataForSaveReplay(FlagEffectType mode) const;

    // ---- Listeners. One that is added twice is called once.
    void SubscribeNewFlagAddedEvent(const FlagListener& listener) { AddOnce(OnNewFlagAddedEvent, listener); }
    void SubscribeFlagUpgradeEvent(const UpgradeListener& listener) { AddOnce(OnFlagUpgradeEvent, listener); }
    void SubscribeFlagEquippedEvent(const SlotListener& listener) { AddOnce(OnFlagEquippedEvent, listener); }
    void SubscribeFlagUnequippedEvent(const SlotListener& listener) { AddOnce(OnFlagUnequippedEvent, listener); }
    void SubscribeFlagSlotUnlockedEvent(const SlotListener& listener) { AddOnce(OnFlagSlotUnlockedEvent, listener); }
    void SubscribeFlagExpireEvent(const ExpireListener& listener) { AddOnce(OnFlagExpireEvent, listener); }
    void UnsubscribeNewFlagAddedEvent(const FlagListener& listener) { OnNewFlagAddedEvent -= listener; }
    void UnsubscribeFlagUpgradeEvent(const UpgradeListener& listener) { OnFlagUpgradeEvent -= listener; }
    void UnsubscribeFlagEquippedEvent(const SlotListener& listener) { OnFlagEquippedEvent -= listener; }
    void UnsubscribeFlagUnequippedEvent(const SlotListener& listener) { OnFlagUnequippedEvent -= listener; }
    void UnsubscribeFlagSlotUnlockedEvent(const SlotListener& listener) { OnFlagSlotUnlockedEvent -= listener; }
    void UnsubscribeFlagExpireEvent(const ExpireListener& listener) { OnFlagExpireEvent -= listener; }

    Slots permanentSlots, timedSlots;
    Flags userFlags;
    static inline int currentUpgradeFlagToLevel = 0; // of the upgrade that was asked for, until it is reported

    Event<Ptr<UserFlagData>> OnNewFlagAddedEvent;
    Event<Ptr<FlagData>, Ptr<UserFlagData>> OnFlagUpgradeEvent;
    Event<Ptr<FlagSlot>> OnFlagEquippedEvent, OnFlagUnequippedEvent, OnFlagSlotUnlockedEvent;
    Event<Ptr<UserFlagData>, Ptr<FlagSlot>, bool> OnFlagExpireEvent;

private:
    template <class... A>
    static void AddOnce(Event<A...>& event, const Callback<A...>& listener)
    {
        if (!event.Contains(listener)) event += listener;
    }

    static Ptr<UserFlagData> ReadFlag(std::string_view id, const Value& record); // none when the tables lack it
    Slots& SlotsOf(FlagDurationType duration) { return duration == FlagDurationType::Time ? timedSlots : permanentSlots; }
    Slots AllSlots() const; // the permanent ones first
    Slots SlotsInBattle(FlagEffectType mode) const;
    bool HasTimedFlagFor(FlagEffectType mode) const;
    Value WriteState(FlagEffectType mode, std::optional<int64_t> endInTimedSlots) const;
};
