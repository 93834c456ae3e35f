#include "app/home/BadgingSystemManager_R48.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/system/Preferences.h"
#include "tutorial/TutorialController.h"

DESCRIBE(BadgingSystemManager_R48) { SCENE("FrontEndScene"); }

bool BadgingSystemManager_R48::IsAsleep() { return !TutorialController::IsFTUEComplete(); }

// ---- Storage: {"Career": {"League_1_0": true}, ...}, one text for each player

static std::string StorageKey(const std::string& player) { return "BADGING_SYSTEM_" + player; }

Map<BadgeGroup, BadgingSystemManager_R48::Marks>& BadgingSystemManager_R48::Data() const
{
    const std::string& player = PlayerInfoScript::Player().ID; // a stand-in until the profile is loaded
    if (m_owner == player) return m_data;
    m_owner = player;
    m_data.clear();
    const Value stored = Json::Parse(Preferences::GetText(StorageKey(player)));
    if (!stored.IsMap()) return m_data;
    for (const auto& [name, marks] : stored.Map()) {
        const std::optional<BadgeGroup> group = Parse<BadgeGroup>(name);
        if (!group || !marks.IsMap()) continue;
        for (const auto& [key, state] : marks.Map()) m_data.Make(*group).Set(key, state.GetKind() == Value::Kind::Bool && state.Bool());
    }
    return m_data;
}

void BadgingSystemManager_R48::Save()
{
    if (!std::exchange(m_isDirty, false)) return;
    ValueMap all;
    for (const auto& [group, marks] : m_data) {
        ValueMap states;
        for (const auto& [key, state] : marks) states.Set(key, state);
        all.Set(NameOf(group), std::move(states));
    }
    Preferences::SetText(StorageKey(m_owner), Json::Write(all));
    TFUtils::SavePlayerPrefs();
}

void BadgingSystemManager_R48::OnAfterAnimation() { Save(); }
void BadgingSystemManager_R48::OnAppPause(bool) { Save(); }
void BadgingSystemManager_R48::OnDestroyed()
{
    Save();
    Singleton::OnDestroyed();
}

// ---- Marks

void BadgingSystemManager_R48::SetBadgeState(BadgeGroup group, std::string_view key, bool state, bool requireHaveKeyData)
{
    if (IsAsleep() || (requireHaveKeyData && !HasBadgeKey(group, key))) return;
    Marks& marks = Data().Make(group);
    const bool* known = marks.Find(key);
    if (known && *known == state) return;
    marks.Set(key, state);
    m_isDirty = true;
}

bool BadgingSystemManager_R48::GetBadgeState(BadgeGroup group, std::string_view key)
{
    if (IsAsleep()) return false;
    AddNewBadgeState(group, key);
    return IsMarked(group, key);
}

bool BadgingSystemManager_R48::IsMarked(BadgeGroup group, std::string_view key) const
{
    if (IsAsleep()) return false;
    const Marks* marks = Data().Find(group);
    return marks && marks->Get(key);
}

bool BadgingSystemManager_R48::IsMarkedOrUnknown(BadgeGroup group, std::string_view key) const
{
    return !IsAsleep() && (!HasBadgeKey(group, key) || IsMarked(group, key));
}

void BadgingSystemManager_R48::AddNewBadgeState(BadgeGroup group, std::string_view key)
{
    if (!HasBadgeKey(group, key)) SetBadgeState(group, key, true);
}

void BadgingSystemManager_R48::RemoveBadgeState(BadgeGroup group, std::string_view key)
{
    if (Marks* marks = Data().Find(group); marks && marks->Remove(key)) m_isDirty = true;
}

bool BadgingSystemManager_R48::HasBadgeKey(BadgeGroup group, std::string_view key) const
{
    const Marks* marks = Data().Find(group);
    return marks && marks->Contains(key);
}

bool BadgingSystemManager_R48::CheckBadgeGroupExist(BadgeGroup group) const { return !IsAsleep() && Data().Contains(group); }

bool BadgingSystemManager_R48::AnyMarked(BadgeGroup group) const
{
    return AnyMarked(group, [](std::string_view) { return true; });
}

bool BadgingSystemManager_R48::AnyMarked(BadgeGroup group, bool (*matches)(std::string_view key)) const
{
    const Marks* marks = IsAsleep() ? nullptr : Data().Find(group);
    return marks && std::any_of(marks->begin(), marks->end(), [&](const auto& mark) { return mark.value && matches(mark.key); });
}

void BadgingSystemManager_R48::CleanupInactiveBadgeData(BadgeGroup group)
{
    Marks* marks = IsAsleep() ? nullptr : Data().Find(group);
    if (marks && marks->RemoveIf([&](const std::string& key, bool) { return IsOutdated(group, key); })) m_isDirty = true;
}

// ---- Followers

static std::string FollowerKey(BadgeGroup group, int target) { return NameOf(group) + "_" + std::to_string(target); }

void BadgingSystemManager_R48::SubscribeBadgeChanged(BadgeGroup group, int target, Follower follower, bool checkAsDefault)
{
    if (IsAsleep()) return;
    m_followers.Make(FollowerKey(group, target)) += follower;
    if (!checkAsDefault) return;
    const bool beginsHidden = group == BadgeGroup::ProfileHome || group == BadgeGroup::Vip;
    follower(!beginsHidden && GetTargetState(group, target));
}

void BadgingSystemManager_R48::UnsubscribeBadgeChange(BadgeGroup group, int target, const Follower& follower)
{
    if (Event<bool>* followers = m_followers.Find(FollowerKey(group, target))) *followers -= follower;
}

// A copy: a follower that subscribes another one while it is told may move the original.
Event<bool> BadgingSystemManager_R48::FollowersOf(BadgeGroup group, int target) const
{
    const Event<bool>* followers = IsAsleep() ? nullptr : m_followers.Find(FollowerKey(group, target));
    return followers ? *followers : Event<bool>();
}

void BadgingSystemManager_R48::Dispatch(BadgeGroup group, int target)
{
    const Event<bool> followers = FollowersOf(group, target);
    if (followers.HasListeners()) followers(GetTargetState(group, target));
}

void BadgingSystemManager_R48::DispatchRBEBadgeChanged(int target)
{
    if (IsRBEDataReady) Dispatch(BadgeGroup::RBE, target);
}

bool BadgingSystemManager_R48::GetTargetState(BadgeGroup group, int target)
{
    switch (group) {
    case BadgeGroup::Career: return GetCareerState(CareerTarget(target));
    case BadgeGroup::Event: // the progress may have come before the marks were there to hear of it
        return (IsEventsDataReady || !LKPVEProgressionData::IsAwaited()) && GetEventState(EventTarget(target));
    case BadgeGroup::RBE: return GetRBEState(RBETarget(target));
    case BadgeGroup::Gacha: return IsMarked(group, "Loot");
    case BadgeGroup::Faction: return GetFactionState(FactionTarget(target));
    case BadgeGroup::League: return CheckLeagueBadge(target);
    case BadgeGroup::DailyMission: return CheckDailyMissionBadge(target);
    case BadgeGroup::ManagerReward: return CheckManagerRewardBadge(target);
    case BadgeGroup::MomentPoster: return CheckBadgeForMomentPosterButton();
    case BadgeGroup::Roster: return GetRosterState();
    case BadgeGroup::Vip: return CanClaimVipTickets();
    case BadgeGroup::Store:
        return IsMarkedOrUnknown(group, "sb_new_offer_state") || IsMarkedOrUnknown(group, "sb_new_free_offer_state") ||
               IsMarkedOrUnknown(group, "sb_new_subscription_state");
    case BadgeGroup::ProfileHome:
        return AnyMarked(BadgeGroup::ProfileInventory) || AnyMarked(BadgeGroup::ProfileMess) || AnyMarked(BadgeGroup::ProfileRewards);
    default: return AnyMarked(group);
    }
}
