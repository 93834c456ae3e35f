#include "factions/invasion/shared/InvasionEnergy_R34.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionEvents.h"
#include "items/CurrencyData.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(InvasionEnergy_R34)
{
    TEMPLATE("Prefabs/frontEnd_invasion_enegry_r34");
    FIELDS(objEneryIcon, txtNumberOfEnergy)
    BUTTONS(OnClick)
}

static Ptr<CurrencyData> GetEnergyRow() { return CurrencyDataManager::Instance().GetData("InvasionEnergy"); }

Ref<InvasionEnergy_R34> InvasionEnergy_R34::ShowBelow(const Ref<SceneObject>& place)
{
    if (!FactionInvasionManager_R28::CanShowInvasionEnergyItem()) return nullptr;
    return UITemplates::CreateInstance<InvasionEnergy_R34>(place, PREFAB_NAME);
}

void InvasionEnergy_R34::OnEnabled()
{
    Populate();
    Follow(this, ICMultiplayerEvent::onUpdateInvasionEnergyData, &InvasionEnergy_R34::Populate);
}

void InvasionEnergy_R34::Populate()
{
    const Ptr<CurrencyData> energy = GetEnergyRow();
    if (!energy) return;
    const int64_t amount = PlayerInfoScript::Instance()->InvasionEnergyAmount();
    Write(txtNumberOfEnergy, Grouped(amount) + "/" + Grouped(energy->RegenerationMax));
}

void InvasionEnergy_R34::OnClick()
{
    const Ptr<CurrencyData> energy = GetEnergyRow();
    if (!energy) return;
    const int untilNext = PlayerInfoScript::Instance()->InvasionEnergyTimeElapse;
    if (PlayerInfoScript::Instance()->InvasionEnergyAmount() >= energy->RegenerationMax)
        mValToolTip = ZQXLocalization::Get("!!R34_INVASION_ENERGY_AT_MAX_TOOLTIP");
    else if (untilNext >= 0)
        mValToolTip = ZQXLocalization::Fill("!!R34_INVASION_ENERGY_TOOLTIP", PlayerInfoScript::BuildSeasonDaysString(untilNext));
    UIToolTipController::Instance()->Show(objEneryIcon, {.tailDirection = UIToolTipController::TailDirection::Up}, mValToolTip);
}
