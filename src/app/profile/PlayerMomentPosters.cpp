// LKResourceData: the player's moment posters.
#include "app/profile/LKResourceData.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "items/CurrencyData.h"
#include "items/EquipmentReports.h"
#include "items/EquipmentRequests.h"
#include "items/posters/MomentPosterItem.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/popups/ToastController.h"

static void ShowToast(std::string_view key, const MomentPosterItem& poster)
{
    if (!MiscParams::Instance().DisableMomentPosterToast)
        ToastController::ShowActionableToast(ZQXLocalization::Fill(key, poster.DisplayName()), "larkspur://dat.Action.moment_poster");
}
static void Report(std::string_view action, const Ptr<MomentPosterItem>& poster)
{
    LKAnalyticsManager::TrackMomentProgression(std::string(action), poster);
}
static Ptr<MomentPosterItem> Read(const Ptr<MomentPosterData>& row, const Value& state, bool unlocked)
{
    return New<MomentPosterItem>(
        row, TFUtils::LoadLong(state, "Xp"), TFUtils::LoadInt(state, "Level", 1), TFUtils::LoadInt(state, "Rarity", 1), unlocked);
}

// ---- What the server says

void LKResourceData::GetMomentPosters() { Multiplayer::GetMomentPosters()->Execute(); }

void LKResourceData::ParseMomentPosters(const Value& states)
{
    List<Ptr<MomentPosterItem>> posters;
    for (const Ptr<MomentPosterData>& row : MomentPosterDataManager::Instance().GetDatabase()) {
        const Value* state = states.Find(row->ID);
        Ptr<MomentPosterItem> poster = Read(row, state ? *state : Value(ValueMap()), bool(state));
        if (state || !poster->IsUnlocked()) posters.Add(poster);
    }
    MomentPosters = std::move(posters);
    UpdateMomentPosterWrestler();
}

void LKResourceData::UpdateMomentPosterActivated(const Value& ids)
{
    for (const Value& id : ids.List())
        for (const Ptr<MomentPosterItem>& poster : MomentPosters)
            if (poster->ID == id.To<std::string>()) poster->Activated = true;
}

void LKResourceData::UpdateMomentPosterRarity(const Value& rarities)
{
    for (const Ptr<MomentPosterItem>& poster : MomentPosters) {
        const Value* rarity = rarities.Find(poster->ID);
        int stars = 0;
        if (!rarity || !TryParseNumber(rarity->To<std::string>(), stars)) continue;
        poster->UpdateRarity(stars);
        if (poster->Activated) ShowToast("!!R57_TOAST_RARITY_UP", *poster);
    }
}

// The poster that the first key names, and its state.
static Ptr<MomentPosterItem> FindNamed(const List<Ptr<MomentPosterItem>>& posters, const Value& states, Value& state)
{
    if (!states.IsMap() || states.Map().empty()) return nullptr;
    state = states.Map().ValueAt(0);
    return posters.Find([&](const Ptr<MomentPosterItem>& poster) { return poster->ID == states.Map().KeyAt(0); });
}
void LKResourceData::UnlockMomentPoster(const Value& states)
{
    Value state;
    const Ptr<MomentPosterItem> poster = FindNamed(MomentPosters, states, state);
    if (!poster) return;
    poster->Unlock(TFUtils::LoadLong(state, "Xp"), TFUtils::LoadInt(state, "Level", 1), TFUtils::LoadInt(state, "Rarity", 1));
    Report("unlock", poster);
}
void LKResourceData::LevelUpMomentPoster(const Value& states, int previousLevel)
{
    Value state;
    if (Ptr<MomentPosterItem> poster = FindNamed(MomentPosters, states, state))
        poster->UpdateLevel(TFUtils::LoadLong(state, "Xp"), TFUtils::LoadInt(state, "Level", 1), previousLevel);
}

// ---- Which of them could be used

static List<std::string> IdsOf(const List<Ptr<MomentPosterItem>>& posters, bool ready)
{
    List<std::string> ids;
    for (const Ptr<MomentPosterItem>& poster : posters)
        if (poster->ReadyToActive() == ready) ids.Add(poster->ID);
    return ids;
}
List<std::string> LKResourceData::GetInactiveMomentPosterIDs() const { return IdsOf(MomentPosters, false); }
List<std::string> LKResourceData::GetReadyToActiveMomentPosterIDs() const { return IdsOf(MomentPosters, true); }

void LKResourceData::AnnounceReadyMomentPosters(const List<std::string>& inactiveBefore) const
{
    for (const Ptr<MomentPosterItem>& poster : MomentPosters)
        if (inactiveBefore.Contains(poster->ID) && poster->ReadyToActive()) ShowToast("!!R57_TOAST_READY_TO_ACTIVE", *poster);
}

void LKResourceData::UpdateMomentPosterWrestler()
{
    for (const Ptr<MomentPosterItem>& poster : MomentPosters) poster->ResetQualifiedWrestlerNumber();
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) badges->DispatchMomentPosterrBadgeChanged();
}

List<Ptr<WrestlerItem>> LKResourceData::GetBoostedWrestersByMomentPoster() const
{
    List<Ptr<WrestlerItem>> boosted;
    for (const Ptr<MomentPosterItem>& poster : MomentPosters) {
        if (!poster->Activated || !poster->IsUnlocked() || !poster->AbleToUnlockBoost()) continue;
        for (const std::string& group : poster->WrestlerIDs())
            if (Ptr<WrestlerItem> superstar = GetWrestlerBySSGroupID(group); superstar && !boosted.Contains(superstar))
                boosted.Add(superstar);
    }
    return boosted;
}
List<Ptr<WrestlerItem>> LKResourceData::GetNonBenefitWrestlerByMomentPoster() const
{
    List<Ptr<WrestlerItem>> others;
    for (const Ptr<WrestlerItem>& superstar : Wrestlers)
        if (superstar->HasNoBenefitFromMomentPoster()) others.Add(superstar);
    return others;
}

List<LKResourceData::MomentTokenConvertInfo> LKResourceData::GetRedundantMomentPosterTokens() const
{
    List<MomentTokenConvertInfo> surplus;
    for (const auto& [id, amount] : m_currencies) {
        const Ptr<CurrencyData> currency = amount > 0 ? CurrencyDataManager::Instance().GetData(id) : nullptr;
        if (!currency || currency->CurrencyCategory != CurrencyCategoryEnum::MomentPosterToken) continue;
        const Ptr<MomentPosterItem> poster = MomentPosters.Find([&](const Ptr<MomentPosterItem>& item) {
            return item->PosterData->TokenID == id && item->PosterData->TokenAmount > 0 && item->IsUnlocked();
        });
        if (poster) surplus.Add({currency, poster->TokenConversionRate()});
    }
    return surplus;
}

std::string LKResourceData::GetMomentPosterTabTitle(int tabType) const
{
    int unlocked = 0;
    for (const Ptr<MomentPosterItem>& poster : MomentPosters) unlocked += poster->IsUnlocked();
    const std::string count = std::to_string(tabType == 0 ? unlocked : MomentPosters.Count() - unlocked);
    const std::string title = ZQXLocalization::Get(tabType == 0 ? "!!R32_SBG_UNLOCKED" : "!!R37_SBG_LOCKED_TIER_PERCENTAGE");
    return title + " (" + count + "/" + std::to_string(MomentPosters.Count()) + ")";
}
