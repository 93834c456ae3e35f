#include "gacha/boxes/SBGHomeScrollerController.h"

#include "engine/core/NotBuilt.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/ui/Image.h"

DESCRIBE(SBGHomeScrollerController) {}

int SBGHomeScrollerController::GetNumberOfCells(RecyclingList&)
{
    NOT_BUILT();
    return 0;
}
float SBGHomeScrollerController::GetCellViewSize(RecyclingList&, int) { return 0; }
Ref<RecyclingCell> SBGHomeScrollerController::GetCellView(RecyclingList&, int, int) { return nullptr; }
int SBGHomeScrollerController::TotalRemainingUnlockedRewardCount() const
{
    NOT_BUILT();
    return 0;
}
int SBGHomeScrollerController::TotalOriginalRewardCount() const
{
    NOT_BUILT();
    return 0;
}
void SBGHomeScrollerController::OnCreated() {}
void SBGHomeScrollerController::OnEnabled() {}
void SBGHomeScrollerController::OnDisabled() {}
void SBGHomeScrollerController::LoadRewardSprite(const Ptr<InventoryItem>&, const Ref<Image>&, Done, bool) { NOT_BUILT(); }
void SBGHomeScrollerController::LoadRewardSprite(const std::string&, const Ref<Image>&, Done, bool) { NOT_BUILT(); }
