// WrestlerItem: its moves, which of them are open, and their upgrades.
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/TriggerScriptData.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/TPTableData.h"
#include "superstars/rows/WrestlerData.h"

// ---- By id

Ptr<AbilityItem> WrestlerItem::GetAbility(std::string_view id) const
{
    // Innate moves are searched before learned ones, so an id found in both gives the innate move.
    // Empty places and moves without a row are passed over.
    for (const List<Ptr<AbilityItem>>* moves : {&InnateCards, &LearnedCards})
        for (const Ptr<AbilityItem>& move : *moves)
            if (move && move->Form && move->Form->ID == id) return move;
    return nullptr;
}
int WrestlerItem::GetAbilityLevel(std::string_view id) const
{
    Ptr<AbilityItem> move = GetAbility(id);
    // 0 tells the caller that it has no such move.
    return move ? move->AbilityLevel() : 0;
}
int WrestlerItem::GetAbilityXP(std::string_view id) const
{
    Ptr<AbilityItem> move = GetAbility(id);
    return move ? move->XP : 0;
}
bool WrestlerItem::SetAbilityLevel(std::string_view id, int level)
{
    Ptr<AbilityItem> move = GetAbility(id);
    if (move) move->SetAbilityLevel(level);
    return bool(move);
}
bool WrestlerItem::SetAbilityXP(std::string_view id, int xp)
{
    Ptr<AbilityItem> move = GetAbility(id);
    if (move) move->XP = xp;
    return bool(move);
}

// ---- Which are open at its level

static int InnatePlaceOf(const WrestlerItem& wrestler, const AbilityItem& ability)
{
    // Compares ids rather than objects, so another copy of the move finds its place too; negative
    // when there is none.
    return wrestler.InnateCards.FindIndex([&](const Ptr<AbilityItem>& move) { return move && move->GetID() == ability.GetID(); });
}
static bool IsPassiveOf(const WrestlerItem& wrestler, const AbilityItem& ability)
{
    return wrestler.PassiveAbility && wrestler.PassiveAbility->GetID() == ability.GetID();
}

int WrestlerItem::GetInnateCardUnlockLevel(const AbilityItem& ability) const
{
    const int place = InnatePlaceOf(*this, ability);
    // The place in InnateCards is also the index into the row's unlock levels: the move at place 2
    // opens at the level in element 2. Empty places must therefore stay in the list, or later
    // moves would read the wrong level.
    return place < 0 ? -1 : Form->InnateCardUnlockLevels()[size_t(place)];
}
bool WrestlerItem::IsInnateCardUnlocked(const AbilityItem& ability) const
{
    // The place is tested first because a foreign move has unlock level -1, which any real level
    // would meet.
    return InnatePlaceOf(*this, ability) >= 0 && Level() >= GetInnateCardUnlockLevel(ability);
}
int WrestlerItem::GetPassiveAbilityUnlockLevel(const AbilityItem& ability) const
{
    return IsPassiveOf(*this, ability) ? Form->PassiveAbilityUnlockLevel() : -1;
}
bool WrestlerItem::IsPassiveAbilityUnlocked(const AbilityItem& ability) const
{
    return IsPassiveOf(*this, ability) && Level() >= Form->PassiveAbilityUnlockLevel();
}
int WrestlerItem::GetUnlockedAbilityCount() const
{
    return int(std::count_if(InnateCards.begin(), InnateCards.end(), [](const Ptr<AbilityItem>& move) { return bool(move); }));
}

// ---- What those in use have to do with gems

bool WrestlerItem::HasAbilityColorEquipped(GemType color, bool& hasNonMinLevel, bool& hasNonMaxLevel) const
{
    // Cleared first, so both are false when no move has the colour. They gather over the matching
    // moves: one at level 1 and one at its maximum of 5 set both.
    hasNonMinLevel = hasNonMaxLevel = false;
    bool has = false;
    for (const Ptr<AbilityItem>& move : AbilitySet) {
        if (!move || !move->Form || move->Form->CType() != color) continue;
        has = true;
        hasNonMinLevel |= move->AbilityLevel() != 1;
        hasNonMaxLevel |= !move->IsAtMaxLevel(*this);
    }
    return has;
}
bool WrestlerItem::HasAbilityGemModifierEquipped(GemModifier modifier) const
{
    // None is refused at once; otherwise a move whose script reports None would count as a match.
    return modifier != GemModifier::None && AbilitySet.Any([&](const Ptr<AbilityItem>& move) {
        Ptr<TriggerScriptData> script = move && move->Form ? move->Form->triggerScriptData() : nullptr;
        return script && script->GetGemModifierUsedInScript() == modifier;
    });
}

// ---- Upgrades

bool WrestlerItem::IsAllMovesAtMaxLevel() const
{
    // Learned moves aren't asked, and without innate moves the answer is true.
    return !InnateCards.Any([&](const Ptr<AbilityItem>& move) { return move && !move->IsAtMaxLevel(*this); });
}
bool WrestlerItem::IsMoveUpgradeAvailable() const
{
    return InnateCards.Any([&](const Ptr<AbilityItem>& move) { return IsMoveUpgradeAvailable(move); });
}
bool WrestlerItem::IsMoveUpgradeAvailable(const Ptr<AbilityItem>& ability) const
{
    if (!ability || !ability->Form || ability->IsAtMaxLevel(*this)) return false;
    Ptr<TPTableData> prices = TPTableDataManager::Instance().GetData(std::to_string(Form->Rarity()));
    // The player's points of the move's colour and the superstar's own pool pay together; widening
    // before the addition keeps two large ints from overflowing.
    const int64_t points = int64_t(PlayerInfoScript::Resources().GetColorTP(ability->Form->CType())) + SS_TP_Pool;
    // A move at level 3 asks for GetCost(2). With 300 points of the colour and 200 in the pool, a
    // cost of 500 is just met.
    return prices && points >= prices->GetCost(ability->AbilityLevel() - 1);
}

// ---- All moves, with those that it gets by more stars

List<WrestlerItem::AbilityResult> WrestlerItem::GetAllAbilities(int rarityToGet)
{
    const int own = Form->Rarity();
    if (rarityToGet == -1) rarityToGet = GetEvoMaxRarity();
    rarityToGet = std::max(own, rarityToGet); // what it knows is listed, however many stars the setting reveals
    List<AbilityResult> all;
    // More stars keep the moves in their places and add new ones behind them, so each star is searched from where the last ended.
    size_t start = 0;
    for (int rarity = own; rarity <= rarityToGet; ++rarity) {
        const bool unlocked = rarity == own;
        // The superstar itself answers for its own star count; for each higher one a preview is
        // built at StartedTier and its moves are listed as locked. From 3 up to 5 stars, those of
        // 3 are unlocked, those of 4 and 5 aren't.
        Ptr<WrestlerItem> holder = unlocked ? Self(this) : New<WrestlerItem>(GetWrestlerIDWithSSGroupTierRarity(rarity, StartedTier), 0);
        size_t last = start;
        for (size_t i = start; i < holder->InnateCards.size(); ++i) {
            const Ptr<AbilityItem>& move = holder->InnateCards[i];
            if (!move) continue;
            // At its own star count this is the very object in InnateCards, so a change made
            // through the result reaches the superstar.
            all.Add({move, holder, unlocked, rarity});
            last = i;
        }
        start = last + 1;
    }
    for (const Ptr<AbilityItem>& move : InnateCards) {
        if (!move) continue;
        int same = all.FindIndex([&](const AbilityResult& entry) { return entry.ability->GetID() == move->GetID(); });
        if (same < 0) continue;
        all[size_t(same)].ability->SetAbilityLevel(move->StoredLevel()); // without the bonus of a battle, or it would stay
        all[size_t(same)].ability->TotalXP = move->TotalXP;
    }
    return all;
}

// Remembers the moves alone: entries would keep the superstar alive for ever.
const List<Ptr<AbilityItem>>& WrestlerItem::GetUnlockedMoves()
{
    // The optional itself marks the list as made, so an empty list isn't gathered again.
    if (!m_unlockedAbilities) {
        m_unlockedAbilities.emplace();
        for (const Ptr<AbilityItem>& move : InnateCards)
            if (move) m_unlockedAbilities->Add(move);
        // Kept with the list, so that entries built later name the star count at which the moves
        // were gathered.
        m_unlockedRarity = Form->Rarity();
    }
    return *m_unlockedAbilities;
}
List<WrestlerItem::AbilityResult> WrestlerItem::GetUnlockedAbilities()
{
    List<AbilityResult> unlocked;
    // Entries are made afresh at each call, so their pointer to the superstar lasts only as long
    // as the caller keeps them.
    for (const Ptr<AbilityItem>& move : GetUnlockedMoves()) unlocked.Add({move, Self(this), true, m_unlockedRarity});
    return unlocked;
}
