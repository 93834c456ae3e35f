#include "gacha/opening/GachaBox.h"

#include "gacha/opening/GachaSequenceController.h"

DESCRIBE(GachaBoxEventTrigger) {}
DESCRIBE(GachaBoxSmb) {}

void GachaBoxEventTrigger::OnPointerClick(PointerEvent&)
{
    if (const Ref<GachaSequenceController> room = GachaSequenceController::Instance()) room->OnTapBox();
}

static void SetSpinning(bool spins)
{
    if (const Ref<GachaSequenceController> room = GachaSequenceController::Instance()) room->IsGachaSpinning = spins;
}

void GachaBoxSmb::OnStateEnter(Animator&, const StateInfo&, int) { SetSpinning(true); }
void GachaBoxSmb::OnStateExit(Animator&, const StateInfo&, int) { SetSpinning(false); }
