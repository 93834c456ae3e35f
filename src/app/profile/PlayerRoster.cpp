// LKResourceData: the player's superstars and which of them are chosen.
#include "app/profile/LKResourceData.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/BadgeItem.h"
#include "superstars/model/WrestlerComparer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

// ---- The chosen superstar

static bool NeedsSubscription(const WrestlerItem& superstar) { return superstar.Form && superstar.Form->isJQVS(); }
static bool LacksSubscription(const WrestlerItem& superstar)
{
    return NeedsSubscription(superstar) && !superstar.Form->CanBeAccessedByPlayer();
}
static bool HasForm(const WrestlerItem& superstar, std::string_view rowId) { return superstar.Form && superstar.Form->ID == rowId; }

// The first superstar whose id is not among these. If that one needs a subscription that the player lacks, the first that needs none.
static Ptr<WrestlerItem> FindOther(const List<Ptr<WrestlerItem>>& roster, std::initializer_list<std::string_view> ids)
{
    auto isOther = [&](const Ptr<WrestlerItem>& superstar) {
        return std::none_of(ids.begin(), ids.end(), [&](std::string_view id) { return HasForm(*superstar, id); });
    };
    const Ptr<WrestlerItem> first = roster.Find(isOther);
    if (!first || !LacksSubscription(*first) || first->InFightCard || first->InFactionFeud) return first;
    return roster.Find(
        [&](const Ptr<WrestlerItem>& superstar) { return superstar->Form && isOther(superstar) && !NeedsSubscription(*superstar); });
}

Ptr<WrestlerItem> LKResourceData::GetCurrentWrestler()
{
    LKPlayerData& player = PlayerInfoScript::Player();
    Ptr<WrestlerItem> selected = GetWrestlerFromFormId(player.SelectedWrestlerID());
    if (!selected) {
        if (Wrestlers.empty()) return nullptr;
        selected = Wrestlers[0];
        if (selected->Form) player.SetSelectedWrestlerID(std::string(selected->Form->ID));
    }
    if (selected->InFightCard || selected->InFactionFeud || !LacksSubscription(*selected)) return selected;
    return Wrestlers.Find(
        [&](const Ptr<WrestlerItem>& superstar) { return superstar->Form && superstar != selected && !NeedsSubscription(*superstar); });
}
Ptr<WrestlerItem> LKResourceData::GetSecondWrestler() const
{
    return FindOther(Wrestlers, {PlayerInfoScript::Player().SelectedWrestlerID()});
}
Ptr<WrestlerItem> LKResourceData::GetThirdWrestler(std::string_view secondId) const
{
    return FindOther(Wrestlers, {PlayerInfoScript::Player().SelectedWrestlerID(), secondId});
}

void LKResourceData::SetCurrentWrestler(const Ptr<WrestlerItem>& wrestler, int slot, bool skipJQVSVerification)
{
    if (!wrestler || (!skipJQVSVerification && LacksSubscription(*wrestler))) return;
    if (slot == 0 && wrestler->Form) PlayerInfoScript::Player().SetSelectedWrestlerID(std::string(wrestler->Form->ID));
    List<Ptr<WrestlerItem>>& lineup = PlayerInfoScript::State().PlayerWrestlers;
    const Ptr<WrestlerItem> moved = wrestler; // the argument may be the very slot that is emptied
    std::ranges::replace(lineup, moved, Ptr<WrestlerItem>());
    lineup[size_t(slot)] = moved;
}

void LKResourceData::OverwritePlayerWrestlers(const Ptr<WrestlerItem>& wrestler)
{
    if (!wrestler || !wrestler->Form || LacksSubscription(*wrestler)) return;
    LKPlayerData& player = PlayerInfoScript::Player();
    const Ptr<WrestlerData> selected = WrestlerDataManager::Instance().GetData(player.SelectedWrestlerID());
    if (!selected || selected->SSGroup() == wrestler->Form->SSGroup()) player.SetSelectedWrestlerID(std::string(wrestler->Form->ID));
    for (Ptr<WrestlerItem>& slot : PlayerInfoScript::State().PlayerWrestlers)
        if (slot && slot->Form && slot->Form->SSGroup() == wrestler->Form->SSGroup()) slot = wrestler;
}

Ptr<WrestlerItem> LKResourceData::GetPrevWrestler()
{
    const int at = Wrestlers.IndexOf(GetCurrentWrestler());
    return Wrestlers.empty() ? nullptr : Wrestlers[size_t(at > 0 ? at - 1 : Wrestlers.Count() - 1)];
}
Ptr<WrestlerItem> LKResourceData::GetNextWrestler()
{
    const int at = std::max(Wrestlers.IndexOf(GetCurrentWrestler()), 0);
    return Wrestlers.empty() ? nullptr : Wrestlers[size_t(at + 1) % Wrestlers.size()];
}

bool LKResourceData::IsWrestlerSelected(const WrestlerItem& wrestler) const
{
    return HasForm(wrestler, PlayerInfoScript::Player().SelectedWrestlerID());
}

bool LKResourceData::IsWrestlerSetInStateData(const WrestlerItem& wrestler) const
{
    const GameStateData& state = PlayerInfoScript::State();
    const SpecialMatchType match = LKGame_R50::GetSpecialMatchType();
    size_t used = 1; // slots of the line-up
    if (state.IsPVP || state.IsInvasion || match == SpecialMatchType::TagTeam) used = 2;
    else if (match == SpecialMatchType::SixMenTagMatch) used = 3;
    for (size_t i = 0; i < used; ++i)
        if (const Ptr<WrestlerItem>& slot = state.PlayerWrestlers[i]; slot && slot->Form && HasForm(wrestler, slot->Form->ID)) return true;
    return false;
}
bool LKResourceData::HasWrestlersCanFightTheQuest(const QuestData& quest) const { return quest.CanFightThisMatch(Wrestlers); }

// ---- Look-ups

Ptr<WrestlerItem> LKResourceData::GetWrestler(std::string_view id) const
{
    return GetWrestlerFromFormId(WrestlerMappingLTSDataManager::Instance().GetShortKey(id));
}
Ptr<WrestlerItem> LKResourceData::GetWrestlerFromFormId(std::string_view rowId) const
{
    return Wrestlers.Find([&](const Ptr<WrestlerItem>& superstar) { return HasForm(*superstar, rowId); });
}
Ptr<WrestlerItem> LKResourceData::GetWrestlerFromGroupId(std::string_view groupId) const
{
    return Wrestlers.Find([&](const Ptr<WrestlerItem>& superstar) { return superstar->Form && superstar->Form->GroupID() == groupId; });
}
Ptr<WrestlerItem> LKResourceData::GetWrestlerBySSGroupID(std::string_view groupId) const
{
    return Wrestlers.Find([&](const Ptr<WrestlerItem>& superstar) {
        return superstar->Form && superstar->Form->SSGroup() && superstar->Form->SSGroup()->ID == groupId;
    });
}

// ---- Talent

Ptr<WrestlerItem> LKResourceData::GetHighestTalentSS() const
{
    const List<Ptr<WrestlerItem>> strongest = GetNumberStrongestSuperStars(1);
    return !strongest.empty() && strongest[0]->Talent() > 0 ? strongest[0] : nullptr;
}
static int SumOfTalent(const List<Ptr<WrestlerItem>>& superstars)
{
    int sum = 0;
    for (const Ptr<WrestlerItem>& superstar : superstars)
        if (superstar) sum += superstar->Talent();
    return sum;
}
int LKResourceData::GetTotalTalentOfAllWrestlers() const { return SumOfTalent(Wrestlers); }
int LKResourceData::GetTotalTalentOfWrestlersOnTeam(bool isPlayer) const
{
    const GameStateData& state = PlayerInfoScript::State();
    return SumOfTalent(isPlayer ? state.PlayerWrestlers : state.OpponentWrestlers);
}
int LKResourceData::CompareTalentWrestler(const WrestlerItem& a, const WrestlerItem& b)
{
    const int first = a.Talent(), second = b.Talent();
    if (first == second) return 0;
    return first > second ? -1 : 1;
}

List<Ptr<WrestlerItem>> LKResourceData::GetNumberStrongestSuperStars(int count) const
{
    std::vector<std::pair<int, Ptr<WrestlerItem>>> byTalent; // each Talent() works it out anew
    for (const Ptr<WrestlerItem>& superstar : Wrestlers) byTalent.emplace_back(superstar->Talent(), superstar);
    std::stable_sort(byTalent.begin(), byTalent.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
    if (count > 0 && size_t(count) < byTalent.size()) byTalent.resize(size_t(count));
    List<Ptr<WrestlerItem>> strongest;
    for (auto& [talent, superstar] : byTalent) strongest.Add(std::move(superstar));
    return strongest;
}
List<Ptr<WrestlerItem>> LKResourceData::GetWrestlersForBeltRuneBadgeCheck(int max) const
{
    if (max < 1) return {};
    return max >= Wrestlers.Count() ? Wrestlers : GetNumberStrongestSuperStars(max);
}
void LKResourceData::SortWrestlerInventory() { WrestlerComparer(WrestlerSorts).Sort(Wrestlers); }

// ---- Moves and badges in their places

template <class T>
static void Put(List<Ptr<T>>& places, int slot, const Ptr<T>& what)
{
    if (slot >= 0 && size_t(slot) < places.size()) places[size_t(slot)] = what;
}

bool LKResourceData::IsCardEquiped(const Ptr<AbilityItem>& move, Ptr<WrestlerItem> wrestler)
{
    return GetEquipedSlotForCard(move, wrestler) >= 0;
}
void LKResourceData::EquipCard(const Ptr<AbilityItem>& move, int slot, Ptr<WrestlerItem> wrestler)
{
    if (!wrestler) wrestler = GetCurrentWrestler();
    if (wrestler && !IsCardEquiped(move, wrestler)) Put(wrestler->AbilitySet, slot, move);
}
void LKResourceData::UnequipCard(const Ptr<AbilityItem>& move, int slot, Ptr<WrestlerItem> wrestler)
{
    if (IsCardEquiped(move, wrestler)) UnequipCardOnSlot(slot, wrestler);
}
void LKResourceData::UnequipCardOnSlot(int slot, Ptr<WrestlerItem> wrestler)
{
    if (!wrestler) wrestler = GetCurrentWrestler();
    if (wrestler) Put(wrestler->AbilitySet, slot, Ptr<AbilityItem>());
}
int LKResourceData::GetEquipedSlotForCard(const Ptr<AbilityItem>& move, Ptr<WrestlerItem> wrestler)
{
    if (!wrestler) wrestler = GetCurrentWrestler();
    return wrestler && move ? wrestler->AbilitySet.IndexOf(move) : -1;
}
int LKResourceData::GetAvailableSlot(Ptr<WrestlerItem> wrestler)
{
    if (!wrestler) wrestler = GetCurrentWrestler();
    return wrestler ? wrestler->AbilitySet.IndexOf(nullptr) : -1;
}
Ptr<AbilityItem> LKResourceData::GetWrestlerCard(std::string_view wrestlerId, std::string_view moveId) const
{
    const Ptr<WrestlerItem> wrestler = GetWrestler(wrestlerId);
    auto isIt = [&](const Ptr<AbilityItem>& move) { return move && move->Form && move->Form->ID == moveId; };
    if (!wrestler) return nullptr;
    Ptr<AbilityItem> innate = wrestler->InnateCards.Find(isIt);
    return innate ? innate : wrestler->LearnedCards.Find(isIt);
}
void LKResourceData::LearnMove(int slot, const Ptr<AbilityItem>& move)
{
    if (Ptr<WrestlerItem> wrestler = GetCurrentWrestler()) Put(wrestler->LearnedCards, slot, move);
}

bool LKResourceData::IsBadgeEquiped(const Ptr<BadgeItem>& badge, Ptr<WrestlerItem> wrestler)
{
    return GetEquipedSlotForBadge(badge, wrestler) >= 0;
}
void LKResourceData::EquipBadge(const Ptr<BadgeItem>& badge, int slot, Ptr<WrestlerItem> wrestler)
{
    if (!wrestler) wrestler = GetCurrentWrestler();
    if (wrestler && !IsBadgeEquiped(badge, wrestler)) Put(wrestler->BadgeSet, slot, badge);
}
void LKResourceData::UnequipBadge(const Ptr<BadgeItem>& badge, int slot, Ptr<WrestlerItem> wrestler)
{
    if (!wrestler) wrestler = GetCurrentWrestler();
    if (wrestler && IsBadgeEquiped(badge, wrestler)) Put(wrestler->BadgeSet, slot, Ptr<BadgeItem>());
}
int LKResourceData::GetEquipedSlotForBadge(const Ptr<BadgeItem>& badge, Ptr<WrestlerItem> wrestler)
{
    if (!wrestler) wrestler = GetCurrentWrestler();
    return wrestler && badge ? wrestler->BadgeSet.IndexOf(badge) : -1;
}
bool LKResourceData::IsBadgeEquipedByAnyWrestler(const BadgeItem& badge) const
{
    return Wrestlers.Any([&](const Ptr<WrestlerItem>& superstar) {
        return superstar->BadgeSet.Any([&](const Ptr<BadgeItem>& worn) { return worn && worn->UniqueId == badge.UniqueId; });
    });
}
List<Ptr<BadgeItem>> LKResourceData::GetAllUnequipedBadges(int shapeFilter) const
{
    List<Ptr<BadgeItem>> free;
    for (const Ptr<BadgeItem>& badge : Badges)
        if (!IsBadgeEquipedByAnyWrestler(*badge) && (shapeFilter == -1 || badge->IsThisBadgeWearable(shapeFilter + 1))) free.Add(badge);
    return free;
}

void LKResourceData::EvoWrestlerToNextTierOrRarity()
{
    if (const Ptr<WrestlerItem> current = GetCurrentWrestler()) current->SetEvoLevel();
}

void LKResourceData::RecoverFromInjury(const Ptr<WrestlerItem>& wrestler, bool fullHealth)
{
    wrestler->RecoveryFromInjury(fullHealth ? wrestler->HP() : 0);
}
