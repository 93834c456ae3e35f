#include "items/EquipmentReports.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/BattleRecord.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/core/NotBuilt.h"
#include "items/CurrencyData.h"
#include "items/posters/MomentPosterBoostItem.h"
#include "items/posters/MomentPosterItem.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/popups/ToastController.h"

void LKAnalyticsManager::SetBoostForSS(int slot, const List<Ptr<MomentPosterBoostItem>>& boosts)
{
    ValueList entries;
    for (const Ptr<MomentPosterBoostItem>& boost : boosts)
        if (boost) entries.push_back(ValueMap{{"id", boost->ID}, {"type", boost->BuffTypeAnalytic}});
    BattleRecord::Current().momentBoosts[slot == 0 ? 0 : 1] = entries.empty() ? Value() : Value(Json::Write(entries));
}
void LKAnalyticsManager::TrackFlagEvent(const Ptr<FlagData>&, const Ptr<FlagSlotData>&, FlagAction) { NOT_BUILT(); }
void LKAnalyticsManager::TrackFlagSlotEvent(const Ptr<FlagSlotData>&, FlagAction) { NOT_BUILT(); }
void LKAnalyticsManager::TrackMomentProgression(const std::string& action, const Ptr<MomentPosterItem>& poster, int64_t experience)
{
    NOT_BUILT();
}
void LKAnalyticsManager::CheckAndSendMomentPosterReadyToUnlock(const Ptr<CurrencyData>& token, int64_t before, int64_t now)
{
    if (token->CurrencyCategory != CurrencyCategoryEnum::MomentPosterToken) return;
    const Ptr<MomentPosterItem> poster = PlayerInfoScript::Resources().MomentPosters.Find([&](const Ptr<MomentPosterItem>& one) {
        return !one->IsUnlocked() && one->TokenID() == token->ID && before < one->TokenAmount() && one->TokenAmount() <= now;
    });
    if (!poster) return;
    TrackMomentProgression("ready_to_unlock", poster);
    if (!MiscParams::Instance().DisableMomentPosterToast)
        ToastController::ShowActionableToast(
            ZQXLocalization::Fill("!!R57_TOAST_READY_TO_UNLOCK", poster->DisplayName()), "larkspur://dat.Action.moment_poster");
}
void LKAnalyticsManager::TrackingStrapsProgression(const std::string&, const Ptr<BeltItem_R39>&, const Ptr<WrestlerItem>&, int64_t, int64_t)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackingRuneProgression(const Ptr<RuneItem_R39>&, RuneAction, bool) { NOT_BUILT(); }
