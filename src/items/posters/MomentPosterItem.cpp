#include "items/posters/MomentPosterItem.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "data/GameConstants.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "items/EquipmentReports.h"
#include "items/EquipmentRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

static void AnnounceBadges()
{
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) badges->DispatchMomentPosterrBadgeChanged();
}
static void Report(const std::string& step, const Ptr<MomentPosterItem>& poster)
{
    LKAnalyticsManager::TrackMomentProgression(step, poster);
}

MomentPosterItem::MomentPosterItem(Ptr<MomentPosterData> row, int64_t exp, int level, int rarity, bool unlock)
    : Level(level), Rarity(rarity), Exp(exp), isUnlocked(unlock), PosterData(std::move(row))
{
    if (!PosterData) return;
    ID = PosterData->ID;
    TierData = MomentPosterTierDataManager::Instance().GetData(PosterData->PosterTier);
    LookUpRows();
}

MomentPosterItem::MomentPosterItem(std::string_view posterID, int64_t exp, int level, int rarity, bool unlock, bool fakeData)
    : MomentPosterItem(MomentPosterDataManager::Instance().GetData(posterID), exp, level, rarity, unlock)
{
    isFakeData = fakeData;
}

void MomentPosterItem::LookUpRows()
{
    if (!TierData) return;
    RarityData = MomentPosterRarityDataManager::Instance().GetDataByRarity(Rarity);
    LevelData = MomentPosterLevelDataManager::Instance().GetDataByTierAndLevel(TierData->ID, Level);
}

MomentPosterState MomentPosterItem::State() const
{
    if (isFakeData) return MomentPosterState::Active;
    if (IsUnlocked()) return Activated ? MomentPosterState::Active : MomentPosterState::InActive;
    return TokenPlayerHas() < TokenAmount() ? MomentPosterState::Locked : MomentPosterState::ReadyToUnlock;
}

// ---- Unlocking and activating

int64_t MomentPosterItem::TokenPlayerHas() const { return PlayerInfoScript::Resources().GetCurrencyAmount(TokenID()); }

void MomentPosterItem::Unlock(int64_t exp, int level, int rarity)
{
    Exp = exp;
    Level = level;
    Rarity = rarity;
    isUnlocked = true;
    LookUpRows();
    m_boosts.reset();
    m_qualified.reset();
    ActiveMomentPoster();
}

int MomentPosterItem::TierRarityIntRequire() const
{
    return RarityData ? WrestlerDataManager::TierRarityToInt(RarityData->WresterStarRequirement, RarityData->WrestlerTierRequirement) : 0;
}

int MomentPosterItem::NumberQualifiedWrestler() const
{
    if (m_qualified) return *m_qualified;
    int count = 0;
    for (const std::string& group : WrestlerIDs()) {
        const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(group);
        if (superstar && superstar->Form->TierRarityToInt() >= TierRarityIntRequire()) ++count;
    }
    m_qualified = count;
    return count;
}

void MomentPosterItem::ActiveMomentPoster()
{
    if (AbleToUnlockBoost()) DisableActiveBadge();
}

void MomentPosterItem::DisableActiveBadge()
{
    if (Activated) return;
    Activated = true;
    Multiplayer::UpdateActiveMomentPoster(ID, Bind(this, &MomentPosterItem::OnActivationAnswered))->AlsoIfLost()->Execute();
    AnnounceBadges();
}

void MomentPosterItem::OnActivationAnswered(bool succeeded, const Value&)
{
    if (succeeded) Report("activate", Self(this));
    else Activated = false;
}

// ---- Boosts

const MomentPosterItem::Boosts& MomentPosterItem::BoostItem() const
{
    if (m_boosts) return *m_boosts;
    // None for a poster that no Ptr holds.
    const Ptr<MomentPosterItem> self = std::static_pointer_cast<MomentPosterItem>(std::const_pointer_cast<Shared>(weak_from_this().lock()));
    Boosts boosts;
    for (const std::string& id : PosterData ? PosterData->BoostIDs : List<std::string>()) {
        const Ptr<MomentPosterBoostData> row = id.empty() ? nullptr : MomentPosterBoostDataManager::Instance().GetData(id);
        if (!row) continue;
        boosts.Add(New<MomentPosterBoostItem>(self, row, Level, PosterData->PosterTier, PosterData->IconTexture));
        boosts.back()->InitBuff();
    }
    return m_boosts.emplace(std::move(boosts));
}

MomentPosterItem::Boosts MomentPosterItem::GetBoostsByGameMode(MomentPosterGameMode mode) const
{
    Boosts boosts;
    for (const Ptr<MomentPosterBoostItem>& boost : BoostItem())
        if (boost->AffectGameMode() == MomentPosterGameMode::GLOBAL || boost->AffectGameMode() == mode) boosts.Add(boost);
    return boosts;
}

MomentPosterItem::Boosts MomentPosterItem::GetOpponentBoosts(const Value& levels, MomentPosterGameMode mode)
{
    Boosts boosts;
    for (const auto& [id, text] : levels.Map()) {
        const Ptr<MomentPosterData> row = MomentPosterDataManager::Instance().GetData(id);
        int level = 0;
        if (!row || !TryParseNumber(text.To<std::string>(), level)) {
            LogWarning("An opponent's moment poster is left out: " + id);
            continue;
        }
        const auto poster = New<MomentPosterItem>(row, /*exp*/ 1, level, /*rarity*/ 1, /*unlock*/ true);
        poster->Activated = true;
        // Nobody else holds an opponent's poster, so each of its boosts does.
        for (const Ptr<MomentPosterBoostItem>& boost : poster->GetBoostsByGameMode(mode)) boosts.emplace_back(poster, boost.get());
    }
    return boosts;
}

// ---- Growing

bool MomentPosterItem::EnoughExp(const MomentPosterLevelData& level) const
{
    int64_t sum = Exp;
    for (const std::string& group : WrestlerIDs()) {
        const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(group);
        const int rate = superstar ? superstar->Form->SSGroup()->GetTierRateLevelPoster() : -1;
        if (rate == -1) continue;
        sum += int64_t(rate) * superstar->GetAmountOfShard();
        if (sum >= level.ExpRequirement) return true;
    }
    return false;
}

bool MomentPosterItem::CanLevelUp() const
{
    if (!RarityData || Level >= RarityData->MaxLevel || !IsUnlocked() || !Activated) return false;
    const Ptr<MomentPosterLevelData> next = MomentPosterLevelDataManager::Instance().GetDataByTierAndLevel(TierData->ID, Level + 1);
    const LKResourceData& owned = PlayerInfoScript::Resources();
    return next && EnoughExp(*next) && owned.GetCurrencyAmount(GameConstants::MOMENT_COIN_ID) >= next->MomentCoinRequirement &&
           owned.SoftCurrency() >= next->SoftCurrencyRequirement;
}

bool MomentPosterItem::AtMaxRarity() const
{
    const List<Ptr<MomentPosterRarityData>>& rarities = MomentPosterRarityDataManager::Instance().GetDatabase();
    return RarityData && !rarities.empty() && RarityData->Rarity >= rarities.back()->Rarity;
}

Ptr<MomentPosterItem> MomentPosterItem::NexRarityMomentPosterItem() const
{
    return New<MomentPosterItem>(ID, Exp, Level, Rarity + 1, isUnlocked, /*fakeData*/ false);
}

void MomentPosterItem::UpdateLevel(int64_t exp, int level, int oldLevel)
{
    Exp = exp;
    Level = level;
    previousLevel = oldLevel;
    LookUpRows();
    m_boosts.reset();
}

void MomentPosterItem::UpdateRarity(int newRarity)
{
    Rarity = newRarity;
    LookUpRows();
    m_qualified.reset(); // each star asks more of its superstars
    Report("evolve", Self(this));
}

// ---- Badges

bool MomentPosterItem::ShouldShowNewBadge() const
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    return badges && badges->GetBadgeStateForNewMomentPoster(ID);
}

bool MomentPosterItem::ShouldShowRarityUpBadge() const
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    return badges && IsUnlocked() && Activated && AbleToUnlockBoost() && badges->GetBadgeStateForMomentPosterRarity(*this);
}

void MomentPosterItem::DisableNewBadge(bool shouldSaveDataToLocal)
{
    if (!ShouldShowNewBadge()) return;
    BadgingSystemManager_R48::Instance()->SetNewMomentPoster(*this, shouldSaveDataToLocal);
    AnnounceBadges();
}

void MomentPosterItem::DisableRarityUpBadge(bool shouldSaveDataToLocal)
{
    if (!ShouldShowRarityUpBadge()) return;
    BadgingSystemManager_R48::Instance()->SetRarityForMomentPoster(*this, shouldSaveDataToLocal);
    AnnounceBadges();
}
