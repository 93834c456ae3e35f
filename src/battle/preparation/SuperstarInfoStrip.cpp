#include "battle/preparation/SuperstarInfoStrip.h"

#include "battle/hud/BattleSuperstarInfoPopupController.h"
#include "battle/preparation/PVEPrepScreenWrestlerSlot.h"
#include "battle/preparation/SuperstarInfoCard.h"
#include "ui/popups/ReadingPause.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(SuperstarInfoStrip)
{
    FIELDS(cards, more)
    BUTTONS(Close)
}

void SuperstarInfoStrip::Show(const List<Ref<PVEPrepScreenWrestlerSlot>>& slots, bool inInvasion)
{
    List<Ref<PVEPrepScreenWrestlerSlot>> filled = slots;
    filled.RemoveIf([](const Ref<PVEPrepScreenWrestlerSlot>& slot) { return !slot->Wrestler; });
    if (GetObject().IsActive() || filled.empty()) return;
    GetObject().SetActive(true);
    for (size_t i = 0; i < cards.size(); ++i) {
        Switch(cards[i], i < filled.size());
        if (i >= filled.size()) continue;
        const Ref<PVEPrepScreenWrestlerSlot> slot = filled[i];
        cards[i]->Populate(slot->Wrestler, slot->IsOpponent);
        cards[i]->onClick = [this, slot, inInvasion] { ShowMore(slot, inInvasion); };
    }
    BackButtonManager::Listen(Bind(this, &SuperstarInfoStrip::Close));
}

void SuperstarInfoStrip::ShowMore(const Ref<PVEPrepScreenWrestlerSlot>& slot, bool inInvasion)
{
    if (!slot) return;
    const Ref<SceneObject> usual = std::exchange(slot->PopupParent, more); // where a single one shows
    slot->OnClickSuperstarInfoByOpponent(slot->IsOpponent, inInvasion);
    slot->PopupParent = usual;
}

void SuperstarInfoStrip::Close()
{
    if (const auto info = more->GetComponentBelow<BattleSuperstarInfoPopupController>()) return info->HideAndDestroy();
    ReadingPause::Begin(); // "Fight" lies below its button
    GetObject().SetActive(false);
}

void SuperstarInfoStrip::OnDisabled() { BackButtonManager::StopListening(Bind(this, &SuperstarInfoStrip::Close)); }
