#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/GemData.h"
#include "battle/rules/GemModifierData.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(PZGameBlockUI_R50) {}

GemModifier PZGameBlockUI_R50::GetGemModifier() const
{
    const Ptr<GemModifierData> row = GemModifierDataManager::Instance().GetData(NameOf(gemModifier));
    const Ptr<PlayerState> playing = LKGame_R50::HasInstance() ? LKGame_R50::Instance()->currentPlayer : nullptr;
    return !row || !playing || row->AffectsPlayer(playing->GetPlayerIndex(), ownerPlayerIndex) ? gemModifier : GemModifier::None;
}

int PZGameBlockUI_R50::GetMultiplier() const { return GetGemModifier() == GemModifier::Multiplier ? counter : 1; }

float PZGameBlockUI_R50::GetInterpolatedParamsValue() const
{
    NOT_BUILT();
    return float(NumberOf(gemModifierParam1).value_or(0));
}
