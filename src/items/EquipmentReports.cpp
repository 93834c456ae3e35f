#include "items/EquipmentReports.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/NotBuilt.h"
#include "items/CurrencyData.h"
#include "items/posters/MomentPosterItem.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/popups/ToastController.h"

void LKAnalyticsManager::SetBoostForSS(int slot, const List<Ptr<MomentPosterBoostItem>>& boosts) { NOT_BUILT(); }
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
