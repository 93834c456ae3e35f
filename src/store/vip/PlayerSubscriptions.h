#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

#include <array>

class PlayerSubsData;
class WrestlerItem;
enum class SubsPrivilegeType : int;

// The player's subscriptions, which he knows as season tickets, and what they bring: PlayerInfoScript::Subscriptions().
class PlayerSubscriptions {
public:
    // ---- As the server tells it
    void InitPlayerSubsData(); // an entry for each group that can be bought
    void UpdatePlayerSubsData(const Value& record);
    void UpdatePlayerSubsData(
        const std::string& group, uint32_t end, const std::string& pack, const std::string& store, const Value& rewards, int status);
    void UpdatePlayerUsedSubscriber();
    void CheatRemovePlayerSubsData(std::string_view group);

    // ---- The groups
    const List<Ptr<PlayerSubsData>>& GetAllSubscriptionGroup() const { return m_groups; }
    Ptr<PlayerSubsData> GetPlayerSubsData(std::string_view group) const;
    Ptr<PlayerSubsData> GetSubsMinEndTime() const; // none without groups
    uint32_t GetMaxSubsEndTime() const;
    bool HaveAnyGroupIsSubscriber() const;
    bool HaveAnyGroupIdNonSubscribed() const;
    bool IsSubscriber(std::string_view group) const;
    bool IsFirstTimeSubscriber(std::string_view group) const;
    bool IsAnySubscriptionGroupNew() const;
    bool IsAbleToUseFreeTrial() const;
    bool isAnyRewardAvaiable() const;
    int SubsScheduleRewardUnclaimCount() const;

    // ---- What those that run bring
    int GetSubsPrivilegesBonus(SubsPrivilegeType type) const;
    List<std::string> GetListSubsPrivilegesBonus(SubsPrivilegeType type) const;
    std::array<int, 3> GetSubsPrivilegesAutoClearTicket() const;
    bool HasSubscriptionLTPvE() const;
    bool CanAccessLTTour(std::string& subsGroup, std::string_view book) const;

    // ---- Superstars that only subscribers may use
    static bool HasJQVS();
    static bool HasJQVSWrestler();
    static Ptr<WrestlerItem> GetCurrentJQVSWrestler();

    bool IsBeingNewSubscription = false; // until he was told that it ended
    bool NeedRemoveJQVSAfterFFBrawl = false;

private:
    List<Ptr<PlayerSubsData>> m_groups;
    bool m_isInitialized = false;
};
