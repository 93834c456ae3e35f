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
bool PZGameBlockUI_R50::SetGemModifier(const NewModifier& given)
{
    NOT_BUILT();
    return {};
}
bool PZGameBlockUI_R50::SetGemModifier_ForEffect_ChanceCreateGemMod(const NewModifier& given)
{
    NOT_BUILT();
    return {};
}
bool PZGameBlockUI_R50::CanReceiveGemModifier(GemModifier modifier, bool bySnowfall, bool bySmoke) const
{
    NOT_BUILT();
    return {};
}
void PZGameBlockUI_R50::SetCounter(int value) { NOT_BUILT(); }
void PZGameBlockUI_R50::SetOwnerPlayerIndex(int owner) { NOT_BUILT(); }
bool PZGameBlockUI_R50::SetGemOwner(int owner)
{
    NOT_BUILT();
    return {};
}
void PZGameBlockUI_R50::SetColorOverride(std::optional<GemType> color) { NOT_BUILT(); }
void PZGameBlockUI_R50::ChangeGemType(GemType type, bool isFreezeException) { NOT_BUILT(); }
bool PZGameBlockUI_R50::ChangeToRandomGemType()
{
    NOT_BUILT();
    return {};
}
void PZGameBlockUI_R50::FreezeGem() { NOT_BUILT(); }
void PZGameBlockUI_R50::RemoveSubmissionMod(PlayerState& held) { NOT_BUILT(); }
GemModifier PZGameBlockUI_R50::GetGemModifier(int targetPlayerIndex) const
{
    NOT_BUILT();
    return {};
}
GemModifier PZGameBlockUI_R50::GetGemModifierForOwner(int ownerIndex) const
{
    NOT_BUILT();
    return {};
}
bool PZGameBlockUI_R50::HasOwnership() const
{
    NOT_BUILT();
    return {};
}
bool PZGameBlockUI_R50::DoBlockColorsMatch(GemType blockColor, GemType tileColor, BlockColorMatchType rule)
{
    NOT_BUILT();
    return {};
}
std::string PZGameBlockUI_R50::GetDamageString(const Ptr<PlayerState>& player) const
{
    NOT_BUILT();
    return {};
}
float PZGameBlockUI_R50::CalculateDamage(const Ptr<PlayerState>& player) const
{
    NOT_BUILT();
    return {};
}
float PZGameBlockUI_R50::CalculateDamage(const Ptr<PlayerState>& player, GemType type, int multiplier, int additionalDamageBoostPercent,
    GemModifier modifier, bool ignoreGemDamageReduction, bool createdBySnowfall, bool createdBySmoke)
{
    NOT_BUILT();
    return {};
}
void PZGameBlockUI_R50::SaveScale() { NOT_BUILT(); }
void PZGameBlockUI_R50::SavePosition() { NOT_BUILT(); }
void PZGameBlockUI_R50::MoveToGridCell(const Ref<PZGameGridCellUI_R50>& cell, bool shouldSkipAnim) { NOT_BUILT(); }
void PZGameBlockUI_R50::SitIn(SceneObject& parent) { NOT_BUILT(); }
void PZGameBlockUI_R50::FallTo(float x, float y, bool shouldSkipAnim) { NOT_BUILT(); }
void PZGameBlockUI_R50::MoveTo(float x, float y, float speed) { NOT_BUILT(); }
void PZGameBlockUI_R50::StopMove() { NOT_BUILT(); }
void PZGameBlockUI_R50::FinishFalling() { NOT_BUILT(); }
bool PZGameBlockUI_R50::IsMoving() const
{
    NOT_BUILT();
    return {};
}
Vector3 PZGameBlockUI_R50::GetBlockFXPosition() const
{
    NOT_BUILT();
    return {};
}
void PZGameBlockUI_R50::Bounce() { NOT_BUILT(); }
void PZGameBlockUI_R50::Shake() { NOT_BUILT(); }
void PZGameBlockUI_R50::SetHeld(bool held) { NOT_BUILT(); }
void PZGameBlockUI_R50::CancelDrag(bool resetSprings) { NOT_BUILT(); }
void PZGameBlockUI_R50::ResetSprings() { NOT_BUILT(); }
void PZGameBlockUI_R50::FlipGem(int playerIndex) { NOT_BUILT(); }
void PZGameBlockUI_R50::CancelFlipGem() { NOT_BUILT(); }
void PZGameBlockUI_R50::SetupBlockSprites() { NOT_BUILT(); }
void PZGameBlockUI_R50::SetupSprite(bool forceSet) { NOT_BUILT(); }
void PZGameBlockUI_R50::UpdateGemText() { NOT_BUILT(); }
void PZGameBlockUI_R50::UpdateSpriteColor() { NOT_BUILT(); }
void PZGameBlockUI_R50::DestroyGemModifierFX() { NOT_BUILT(); }
void PZGameBlockUI_R50::SpawnSCGTurnCountVFX() { NOT_BUILT(); }
void PZGameBlockUI_R50::SpawnSCGTurnCountEndVFX() { NOT_BUILT(); }
void PZGameBlockUI_R50::DestroyBlock(
    const GemMatchLogic_R50* match, int matchIndex, Callback<const Gem&> callback, DestroyType type, bool silent)
{
    NOT_BUILT();
}
void PZGameBlockUI_R50::OnCreated() {}
void PZGameBlockUI_R50::OnFirstFrame() {}
void PZGameBlockUI_R50::OnFrame() {}
void PZGameBlockUI_R50::OnPhysics() {}
void PZGameBlockUI_R50::OnDestroyed() {}
