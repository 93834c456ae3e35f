/*
 * Works out which rungs lie ahead of a superstar and whether tokens, shards or posters suffice to
 * reach them. Stars and tier together make a rung, and FindRung looks it up among the rows of the
 * group; an empty id or a null row means that the group has no such rung. The rung a superstar
 * started on is shared by nearly all of this: its row limits evolution, and the stars gained since
 * then are the hollow ones. What the player holds is read anew at each call. Only SetEvoLevel and
 * MaxOutWrestler change the superstar itself.
 */
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "data/MiscParams.h"
#include "engine/scene/SceneObject.h"
#include "items/CurrencyData.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EvoTableData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/XPTableData.h"
#include "ui/ProgressBar.h"
#include "ui/text/Grouped.h"

// What a superstar can become and what that takes. The server does it; nothing here spends anything.
//
// Awakening climbs the tiers of one star count, evolution leads from gold to the next star. A poster or shards fuse a superstar
// up to their own rung. Stars won by evolution are hollow until a currency of the class fills them.

// ---- Rungs

static Ptr<WrestlerData> FindStartingRow(const WrestlerItem& wrestler)
{
    // Until the first climb the present row is the starting row, which saves the search.
    // Afterwards the result can be null, if the group has no row on that rung, so callers have to
    // check it.
    const Ptr<WrestlerData>& row = wrestler.Form;
    if (row->Rarity() == wrestler.StartedRarity && row->Tier() == wrestler.StartedTier) return row;
    return WrestlerDataManager::Instance().FindRung(row->GroupID(), wrestler.StartedRarity, wrestler.StartedTier);
}
static std::string IdOf(const Ptr<WrestlerData>& row) { return row ? std::string(row->ID) : std::string(); }

std::string WrestlerItem::GetOriginalWrestlerID() const
{
    // If the starting row is not found, the present one stands in for it.
    const Ptr<WrestlerData> row = FindStartingRow(*this);
    return IdOf(row ? row : Form);
}
int WrestlerItem::GetEvoMaxRarity() const
{
    // The limit belongs to the starting row, so two superstars on the same rung can have different
    // limits. Without that row the present stars are the limit.
    Ptr<WrestlerData> row = FindStartingRow(*this);
    return row ? row->EvoMaxRarity() : Form->Rarity();
}

bool WrestlerItem::GetNextTierAndRarity(WrestlerTier& tier, int& rarity) const
{
    // Both results are set in any case and stay on the present rung when there is no higher one.
    // Below gold the tier rises and the stars stay; gold with 3 stars and a limit of 5 leads to
    // bronze with 4. True is returned only when the limit is reached.
    tier = Form->Tier();
    rarity = Form->Rarity();
    if (CanAwakening()) {
        tier = WrestlerTier(int(tier) + 1);
        return false;
    }
    Ptr<WrestlerData> start = FindStartingRow(*this);
    if (!start) return false;
    if (rarity >= start->EvoMaxRarity()) return true;
    tier = WrestlerTier::Bronze;
    ++rarity;
    return false;
}

std::string WrestlerItem::GetWrestlerIDWithSSGroupTierRarity(std::string_view groupID, int rarity, WrestlerTier tier)
{
    return IdOf(WrestlerDataManager::Instance().FindRung(groupID, rarity, tier));
}
std::string WrestlerItem::GetWrestlerIDWithSSGroupTierRarity(int rarity, WrestlerTier tier) const
{
    return GetWrestlerIDWithSSGroupTierRarity(Form->GroupID(), rarity, tier);
}
std::string WrestlerItem::GetWrestlerIDWithSSGroupTierRarity(int rung) const
{
    int rarity;
    WrestlerTier tier;
    WrestlerDataManager::TierRarityFromInt(rung, rarity, tier);
    return GetWrestlerIDWithSSGroupTierRarity(rarity, tier);
}

// Superstars of the highest star count alone have no lowest rung: the search ends one star before.
std::string WrestlerItem::GetLowestWrestlerIDOnSSGroup(std::string_view groupID)
{
    const int end = WrestlerDataManager::TierRarityToInt(MiscParams::Instance().WrestlerRarityMax, WrestlerTier::Bronze);
    // Goes upwards, so the first row found is the lowest; rungs that the group leaves out are
    // passed over.
    for (int rung = 0; rung < end; ++rung)
        if (Ptr<WrestlerData> row = WrestlerDataManager::Instance().FindRung(groupID, rung)) return IdOf(row);
    return {};
}
std::string WrestlerItem::GetHighestWrestlerIDOnSSGroup(std::string_view groupID)
{
    // The same search downwards, from gold at the highest star count to rung 0 inclusive.
    for (int rung = WrestlerDataManager::TierRarityToInt(MiscParams::Instance().WrestlerRarityMax, WrestlerTier::Gold); rung >= 0; --rung)
        if (Ptr<WrestlerData> row = WrestlerDataManager::Instance().FindRung(groupID, rung)) return IdOf(row);
    return {};
}
std::string WrestlerItem::GetEvoMaxWrestlerID() const
{
    const Ptr<WrestlerData> start = FindStartingRow(*this);
    return start ? GetWrestlerIDWithSSGroupTierRarity(start->EvoMaxRarity(), start->Tier()) : std::string();
}

// ---- Awakening and evolution

bool WrestlerItem::CanAwakening() const { return Form->Tier() != WrestlerTier::Gold; }
bool WrestlerItem::CanEvolve() const
{
    // Asks for gold first, so CanAwakening and CanEvolve never hold together. Without a starting
    // row there is no limit to compare with, and the answer is no.
    Ptr<WrestlerData> start = FindStartingRow(*this);
    return !CanAwakening() && start && Form->Rarity() < start->EvoMaxRarity();
}
bool WrestlerItem::IsAwakeningAvailable() const { return CanAwakening() && IsMaxLevel() && IsEvoRequiredTokenMeet(); }
bool WrestlerItem::IsEvoAvailable() const { return CanEvolve() && IsMaxLevel() && IsEvoRequiredTokenMeet(); }

bool WrestlerItem::IsEvoRequiredTokenMeet() const
{
    EvoTableDataManager& table = EvoTableDataManager::Instance();
    // Tokens are needed in any case, shards only where the row asks for them. With a ShardAmount
    // of 30, exactly 30 shards are enough; with 0 or without a row the tokens decide alone.
    if (!table.GetEvoRequiredTokenInfo(Form->EvoParameter()).IsOwned()) return false;
    Ptr<EvoTableData> row = table.GetData(Form->EvoParameter());
    return !row || row->ShardAmount <= 0 || GetAmountOfShard() >= row->ShardAmount;
}

Ptr<WrestlerItem> WrestlerItem::CreateNextSS(bool maxTalent) const
{
    WrestlerTier tier;
    int rarity;
    // The result can be left aside: at the end of the climb tier and rarity are the present ones,
    // and the new superstar stands on the same rung.
    GetNextTierAndRarity(tier, rarity);
    auto next = New<WrestlerItem>(GetWrestlerIDWithSSGroupTierRarity(rarity, tier), 0);
    // The constructor has started the new superstar on its new rung. Without the old start a star
    // just gained would not count as hollow, and the limit would be read from the wrong row.
    next->StartedRarity = StartedRarity;
    next->StartedTier = StartedTier;
    // A rung without a row gives a superstar whose Form is null; callers have to look at it before
    // use.
    if (!next->Form) return next;
    if (maxTalent) {
        next->SetMaxTalentOnWrestler();
        return next;
    }
    // The level is carried over and not the experience, because the new row may have another
    // experience curve.
    next->SetWrestlerLevel(Level(), 0);
    // The constructor has already put default moves here, so each place is overwritten, with null
    // too.
    for (size_t i = 0; i < next->AbilitySet.size(); ++i) { // free places stay free
        const Ptr<AbilityItem> own = i < AbilitySet.size() ? AbilitySet[i] : nullptr;
        Ptr<AbilityItem> move = own ? next->GetAbility(own->GetID()) : nullptr;
        if (own && !move) move = next->GetAbility(AbilityItem::GetAbilityIdWithRarity(own->GetID(), rarity)); // some are named by stars
        if (move) move->SetAbilityLevel(own->AbilityLevel());
        next->AbilitySet[i] = move;
    }
    return next;
}

void WrestlerItem::SetEvoLevel()
{
    WrestlerTier tier;
    int rarity;
    // Only the row changes. The starting rung stays, which is what makes a gained star hollow, and
    // if no row is found the present one is kept.
    if (GetNextTierAndRarity(tier, rarity)) return;
    if (Ptr<WrestlerData> next = WrestlerDataManager::Instance().GetData(GetWrestlerIDWithSSGroupTierRarity(rarity, tier))) Form = next;
}

int WrestlerItem::MaxOutWrestler()
{
    Ptr<XPLevelData> start = GetLevelDataAt(0);
    // Without experience data nothing has been changed yet, and 0 is the answer.
    if (!start) return 0;
    Xp = start->mXPToReachMaxLevel;
    for (const Ptr<AbilityItem>& move : AbilitySet)
        if (move) move->SetAbilityLevel(move->AbilityMaxLevel(*this));
    // With HPUpdatedTime at 0 GetCurrentHP reckons no recovery since a moment but takes the share
    // HPRemainPerc of full health.
    CurrentHP = HP();
    HPUpdatedTime = 0;
    return Talent();
}

// ---- Posters

// Walks the posters in hand that recruit a superstar of this group.
template <class F>
static void ForEachPoster(const WrestlerItem& wrestler, F visit)
{
    // Visits a poster once however many copies are held, and leaves out those whose count has gone
    // down to 0.
    for (const auto& [poster, count] : PlayerInfoScript::Resources().Posters) {
        if (count <= 0 || !poster) continue;
        Ptr<WrestlerData> recruit = poster->WrestlerToRecruit();
        if (recruit && recruit->GroupID() == wrestler.Form->GroupID()) visit(poster, *recruit);
    }
}

bool WrestlerItem::CanFuse(const PosterData& poster) const
{
    // Measured against the starting rung, not the present one: a superstar that began at bronze
    // with 3 stars and evolved to 4 can still use a poster for bronze with 4. A poster for the
    // starting rung itself is no gain.
    Ptr<WrestlerData> recruit = poster.WrestlerToRecruit();
    return recruit && recruit->GroupID() == Form->GroupID() &&
           recruit->TierRarityToInt() > WrestlerDataManager::TierRarityToInt(StartedRarity, StartedTier);
}
bool WrestlerItem::CanFuse() const
{
    bool can = false;
    ForEachPoster(*this, [&](const Ptr<PosterData>& poster, const WrestlerData&) { can |= CanFuse(*poster); });
    return can || CanFuseOrRecruitByShard();
}
Ptr<PosterData> WrestlerItem::GetFusePoster() const
{
    Ptr<PosterData> best;
    // The mark to beat joins the starting stars with the present tier. Only a higher rung replaces
    // the best so far, so of equal posters the first is kept.
    int highest = WrestlerDataManager::TierRarityToInt(StartedRarity, Form->Tier());
    ForEachPoster(*this, [&](const Ptr<PosterData>& poster, const WrestlerData& recruit) {
        if (recruit.TierRarityToInt() <= highest) return;
        highest = recruit.TierRarityToInt();
        best = poster;
    });
    return best;
}
Ptr<PosterData> WrestlerItem::GetRecruitPoster() const
{
    Ptr<PosterData> best;
    int highest = 0;
    ForEachPoster(*this, [&](const Ptr<PosterData>& poster, const WrestlerData& recruit) {
        // Here stars alone count and the tier does not; of posters with equal stars the last one
        // visited wins.
        if (recruit.Rarity() < highest) return;
        highest = recruit.Rarity();
        best = poster;
    });
    return best;
}

// ---- Shards

bool WrestlerItem::CanFuseOrRecruitByShard() const
{
    // An amount of 0 means that shards can do nothing here, not that it is free.
    int needed = GetAmountOfShardToFuseOrRecruit();
    return needed > 0 && GetAmountOfShard() >= needed;
}
int WrestlerItem::GetAmountOfShard() const { return Form->SSGroup() ? ShardDataManager::GetShardAmount(*Form->SSGroup()) : 0; }
int WrestlerItem::GetIntRarity() const { return Form->TierRarityToInt(); }
bool WrestlerItem::IsPlayerHas() const
{
    // Compares groups, so a superstar owned on any rung counts.
    return PlayerInfoScript::Resources().Wrestlers.Any(
        [&](const Ptr<WrestlerItem>& owned) { return owned->Form->GroupID() == Form->GroupID(); });
}

// The target is a rung number that holds stars and tier together, not a star count.
static int ShardTarget(const WrestlerItem& wrestler)
{
    return wrestler.Form->SSGroup() ? wrestler.Form->SSGroup()->ShardTargetRarity() : 0;
}
int WrestlerItem::GetAmountOfShardToFuseOrRecruit() const
{
    // Shards have no more use only if the target is reached and the superstar is owned. One that
    // is not owned can still be recruited, however high the rung of this object.
    if (!Form->SSGroup() || (GetIntRarity() >= ShardTarget(*this) && IsPlayerHas())) return 0;
    return ShardDataManager::GetAmountOfShardToFuseOrRecruit(*Form->SSGroup());
}
// Stars count from 1 and tiers from 0. If TIERS is 3, rung 7 means 3 stars (7 / 3 + 1) and tier 1
// (7 % 3).
int WrestlerItem::GetShardTargetRairity() const { return ShardTarget(*this) / WrestlerDataManager::TIERS + 1; }
WrestlerTier WrestlerItem::GetShardTargetTier() const { return WrestlerTier(ShardTarget(*this) % WrestlerDataManager::TIERS); }
Ptr<WrestlerItem> WrestlerItem::GetShardTargetWrestlerItem() const
{
    return New<WrestlerItem>(GetWrestlerIDWithSSGroupTierRarity(ShardTarget(*this)), 0);
}

void WrestlerItem::SetShardProgressBar(ProgressBar& bar, bool colored) const
{
    const int held = GetAmountOfShard(), needed = GetAmountOfShardToFuseOrRecruit();
    bar.SetSliderActive(true);
    // With nothing to reach, the bar shows the bare amount and is full from the first shard on.
    // Leaving here also keeps the division below from a 0.
    if (needed == 0) {
        bar.SetText(Grouped(held));
        bar.SetFillAmount(held < 1 ? 0 : 1);
        return;
    }
    std::string amount = Grouped(held);
    // For 10 needed, 12 are shown in mint and 8 in red, while exactly 10 keep the colour of the
    // bar.
    if (colored && held != needed) amount = (held > needed ? "<color=@mint>" : "<color=red>") + amount + "</color>";
    bar.SetText(amount + "/" + Grouped(needed));
    bar.SetFillAmount(float(held) / float(needed));
}
void WrestlerItem::SetShardProgressBar(
    ProgressBar& fuseBar, SceneObject& fuseButton, ProgressBar& amountBar, SceneObject& amountButton, bool canFuse) const
{
    // The bare amount is shown only if neither the caller's canFuse nor shards offer anything.
    // Exactly one of the two buttons is active afterwards.
    bool showsAmount = !canFuse && GetAmountOfShardToFuseOrRecruit() == 0;
    fuseButton.SetActive(!showsAmount);
    amountButton.SetActive(showsAmount);
    SetShardProgressBar(showsAmount ? amountBar : fuseBar, true);
}

// ---- Hollow stars

int WrestlerItem::HollowRarity() const { return Form->Rarity() - StartedRarity; }
std::string WrestlerItem::HSF_CurrencyID() const { return std::string(CurrencyDataManager::Get_HSF_CurrencyID(Form->GetWrestlerClass())); }
Ptr<CurrencyData> WrestlerItem::HSF_CurrencyData() const
{
    return CurrencyDataManager::Instance().Get_HSF_CurrencyData(Form->GetWrestlerClass());
}
int64_t WrestlerItem::TotalHSFCurrency() const { return PlayerInfoScript::Resources().Get_HSF_Currency(Form->GetWrestlerClass()); }
int64_t WrestlerItem::GetTotalHSFCurrency(std::string_view currencyID) const
{
    return PlayerInfoScript::Resources().Get_HSF_Currency(currencyID);
}

int64_t WrestlerItem::HSF_RequirementToFillUp(int blankStars) const
{
    const List<int>& prices = MiscParams::Instance().StarFillCurrencyRequirements;
    int64_t sum = 0;
    // Prices are listed from the first star on. Starting with 3 stars, 2 blank ones add the prices
    // at index 2 and 3. A start below 1 is raised to 1 to keep the index in range, and stars
    // beyond the end of the list add nothing.
    for (int star = std::max(StartedRarity, 1); star < StartedRarity + blankStars && star <= prices.Count(); ++star)
        sum += prices[size_t(star - 1)];
    return sum;
}
int WrestlerItem::MaxHollowStarCanFill() const
{
    const int64_t balance = TotalHSFCurrency();
    // The balance must pay for all the stars together: with prices of 100 and 200 a balance of 250
    // fills one star, since two take 300.
    int stars = 0;
    while (stars < HollowRarity() && balance >= HSF_RequirementToFillUp(stars + 1)) ++stars;
    return stars;
}
