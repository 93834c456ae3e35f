#include "store/vip/PlayerSubscriptions.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "core/TFUtils.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "store/purchase/StoreData.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/SubscriptionGroupData.h"
#include "store/vip/SubscriptionPrivilegeData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"

void PlayerSubscriptions::InitPlayerSubsData()
{
    if (std::exchange(m_isInitialized, true)) return;
    for (const Ptr<SubscriptionGroupData>& group : SubscriptionGroupDataManager::Instance().GetDatabase())
        if (!GetPlayerSubsData(group->ID))
            m_groups.Add(New<PlayerSubsData>(group->ID, 0, "", "", Value(), 0, group->HomeScreenSideBarBackground));
}

void PlayerSubscriptions::UpdatePlayerSubsData(const Value& record)
{
    const std::string pack = TFUtils::LoadString(record, "product_id", "");
    const std::string group = pack.empty() ? "" : StoreDataManager::Instance().GetSubsGroupId(pack);
    if (group.empty()) return;
    UpdatePlayerSubsData(group, TFUtils::LoadUint(record, "subscription_end", 0), pack, TFUtils::LoadString(record, "store", ""),
        TFUtils::TryLoadDict(record, "scheduled_rewards"), TFUtils::LoadInt(record, "status", 0));
}
void PlayerSubscriptions::UpdatePlayerSubsData(
    const std::string& group, uint32_t end, const std::string& pack, const std::string& store, const Value& rewards, int status)
{
    if (Ptr<PlayerSubsData> known = GetPlayerSubsData(group)) known->UpdatePlayerSubsData(group, end, pack, store, rewards, status);
    else m_groups.Add(New<PlayerSubsData>(group, end, pack, store, rewards, status, ""));
}
void PlayerSubscriptions::UpdatePlayerUsedSubscriber()
{
    for (const Ptr<PlayerSubsData>& subscription : m_groups) subscription->SetPlayerUsedSubscriber(subscription->IsSubscriber());
}
void PlayerSubscriptions::CheatRemovePlayerSubsData(std::string_view group)
{
    if (Ptr<PlayerSubsData> known = GetPlayerSubsData(group)) known->UpdatePlayerSubsData(std::string(group), 0, "", "", Value(), 0);
}

Ptr<PlayerSubsData> PlayerSubscriptions::GetPlayerSubsData(std::string_view group) const
{
    return m_groups.Find([&](const Ptr<PlayerSubsData>& subscription) { return subscription->SubscriptionGroupId == group; });
}
uint32_t PlayerSubscriptions::GetMaxSubsEndTime() const
{
    uint32_t latest = 0;
    for (const Ptr<PlayerSubsData>& subscription : m_groups) latest = std::max(latest, subscription->SubscriptionEndTime);
    return latest;
}

static bool IsRunning(const Ptr<PlayerSubsData>& subscription) { return subscription->IsSubscriber(); }
bool PlayerSubscriptions::HaveAnyGroupIsSubscriber() const { return m_groups.Any(IsRunning); }
bool PlayerSubscriptions::HaveAnyGroupIdNonSubscribed() const { return !std::all_of(m_groups.begin(), m_groups.end(), IsRunning); }
bool PlayerSubscriptions::IsSubscriber(std::string_view group) const
{
    const Ptr<PlayerSubsData> subscription = GetPlayerSubsData(group);
    return subscription && subscription->IsSubscriber();
}
bool PlayerSubscriptions::IsFirstTimeSubscriber(std::string_view group) const
{
    const Ptr<PlayerSubsData> subscription = GetPlayerSubsData(group);
    return subscription && subscription->IsFirstTimeSubscriber();
}
bool PlayerSubscriptions::IsAnySubscriptionGroupNew() const
{
    return m_groups.Any([](const Ptr<PlayerSubsData>& subscription) { return subscription->IsNew(); });
}
bool PlayerSubscriptions::isAnyRewardAvaiable() const
{
    return m_groups.Any([](const Ptr<PlayerSubsData>& subscription) { return subscription->IsRewardAvaiable(); });
}
int PlayerSubscriptions::SubsScheduleRewardUnclaimCount() const
{
    int count = 0;
    for (const Ptr<PlayerSubsData>& subscription : m_groups) count += subscription->GetUnclaimCount();
    return count;
}
Ptr<PlayerSubsData> PlayerSubscriptions::GetSubsMinEndTime() const
{
    Ptr<PlayerSubsData> first;
    for (const Ptr<PlayerSubsData>& subscription : m_groups)
        if (IsRunning(subscription) && (!first || subscription->SubscriptionEndTime < first->SubscriptionEndTime)) first = subscription;
    if (!first && !m_groups.empty()) return m_groups[0];
    return first;
}

List<std::string> PlayerSubscriptions::GetListSubsPrivilegesBonus(SubsPrivilegeType type) const
{
    List<std::string> values;
    for (const Ptr<PlayerSubsData>& subscription : m_groups) {
        const Ptr<SubscriptionGroupData> group = IsRunning(subscription) ? subscription->SubsGroup() : nullptr;
        if (!group) continue;
        for (const std::string& id : group->PrivilegeIds) {
            Ptr<SubscriptionPrivilegeData> privilege = SubscriptionPrivilegesDataManager::Instance().GetData(id);
            if (privilege && privilege->Type == type) values.Add(privilege->Value);
        }
    }
    return values;
}
int PlayerSubscriptions::GetSubsPrivilegesBonus(SubsPrivilegeType type) const
{
    int sum = 0, value = 0;
    for (const std::string& text : GetListSubsPrivilegesBonus(type))
        if (TryParseNumber(text, value)) sum += value;
    return sum;
}
std::array<int, 3> PlayerSubscriptions::GetSubsPrivilegesAutoClearTicket() const
{
    std::array<int, 3> tickets{};
    for (const std::string& text : GetListSubsPrivilegesBonus(SubsPrivilegeType::clear_ticket_bonus_number)) {
        const List<std::string> parts = Split(text, ',');
        if (parts.size() < tickets.size()) continue;
        for (size_t i = 0; i < tickets.size(); ++i)
            if (int value; TryParseNumber(parts[i], value)) tickets[i] += value;
    }
    return tickets;
}

bool PlayerSubscriptions::HasSubscriptionLTPvE() const
{
    for (const Ptr<PlayerSubsData>& subscription : m_groups) {
        if (!IsRunning(subscription)) continue;
        for (const std::string& book : subscription->ListAccessibleTours())
            for (const Ptr<ChapterData>& chapter : ChapterDataManager::Instance().GetChapterListByBookID(book))
                if (ChapterDataManager::Instance().IsChapterActive(chapter)) return true;
    }
    return false;
}
bool PlayerSubscriptions::CanAccessLTTour(std::string& subsGroup, std::string_view book) const
{
    subsGroup.clear();
    for (const Ptr<PlayerSubsData>& subscription : m_groups) {
        if (!subscription->ListAccessibleTours().Contains(book)) continue;
        subsGroup = subscription->SubscriptionGroupId;
        if (IsRunning(subscription)) return true;
    }
    return subsGroup.empty();
}
bool PlayerSubscriptions::IsAbleToUseFreeTrial() const
{
    return !m_groups.Any([](const Ptr<PlayerSubsData>& subscription) {
        return subscription->SubscriptionEndTime && StoreDataManager::Instance().IsSubsGroupHasFreeTrial(subscription->SubscriptionGroupId);
    });
}

// ---- Superstars that only subscribers may use

static Ptr<WrestlerData> FindJQVSPoster()
{
    for (const auto& [poster, count] : PlayerInfoScript::Resources().Posters)
        if (Ptr<WrestlerData> superstar = poster->WrestlerToRecruit(); superstar && superstar->isJQVS()) return superstar;
    return nullptr;
}
static bool IsJQVS(const Ptr<WrestlerItem>& superstar) { return superstar->Form && superstar->Form->isJQVS(); }

bool PlayerSubscriptions::HasJQVS() { return FindJQVSPoster() || HasJQVSWrestler(); }
bool PlayerSubscriptions::HasJQVSWrestler() { return PlayerInfoScript::Resources().Wrestlers.Any(IsJQVS); }
Ptr<WrestlerItem> PlayerSubscriptions::GetCurrentJQVSWrestler()
{
    if (Ptr<WrestlerData> superstar = FindJQVSPoster()) return New<WrestlerItem>(superstar, 0);
    return PlayerInfoScript::Resources().Wrestlers.Find(IsJQVS);
}
