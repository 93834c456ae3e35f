#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"

#include <array>

// What is counted on menu buttons and tabs. The values are bits, so that a sum of several can be followed.
ENUM(StackCountType, Stack_Roster = 1, Stack_Loot = 2, Stack_AllianceChat = 4, Stack_Missions = 8, Stack_Inventory = 16, Stack_PVP = 32,
    Stack_MailRewards = 64, Stack_MailMessages = 128, Stack_DailyGacha = 256, Stack_AllianceHelp = 512, stack_GlobalChat = 1024,
    stack_FactionFeudChat = 2048, Stack_StoreOffer = 4096, Stack_DailyBag = 8192, Stack_ActivityLog = 16384, Stack_Faction = 32768,
    Stack_AllianceInvasionChat = 65536, Stack_RecruitmentLog = 131072)
constexpr StackCountType operator|(StackCountType a, StackCountType b) { return StackCountType(int(a) | int(b)); }

// The numbers of things that wait for the player.
//
//     using enum StackCountType;
//     counts.SubscribeToChanged(Stack_MailRewards | Stack_MailMessages, Bind(this, &MailButton::ShowCount));
class StackCountManager : public Singleton<StackCountManager> {
    COMPONENT(StackCountManager, Singleton<StackCountManager>)
public:
    static int GetIndex(StackCountType type);
    int Get(StackCountType types) const; // their sum
    void Set(StackCountType type, int count);
    void Increment(StackCountType type, int delta);
    void DispatchChangedEvent(StackCountType type);
    // Calls at once, and whenever one of them changes.
    void SubscribeToChanged(StackCountType types, Callback<int> callback);
    void UnsubscribeFromChanged(StackCountType types, const Callback<int>& callback);

private:
    std::array<int, 18> StackCounts{};
    Map<StackCountType, Event<int>> OnStackCountChangedEvents;
};
