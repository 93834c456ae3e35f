#include "superstars/recruit/WrestlerRecruitDisplayController.h"

#include "engine/core/NotBuilt.h"
#include "superstars/recruit/WrestlerRecruitDisplayLoader.h"

DESCRIBE(WrestlerRecruitDisplayController) {}

Ref<WrestlerRecruitDisplayController> WrestlerRecruitDisplayController::Instance()
{
    const Ref<WrestlerRecruitDisplayLoader> loader = WrestlerRecruitDisplayLoader::Instance();
    return loader ? loader->Controller() : nullptr;
}

void WrestlerRecruitDisplayController::OnFirstFrame() {}
void WrestlerRecruitDisplayController::Populate(const Ptr<PosterData>&, bool) { NOT_BUILT(); }
void WrestlerRecruitDisplayController::OnClickAdvance() { NOT_BUILT(); }
void WrestlerRecruitDisplayController::OnClickSkip() { NOT_BUILT(); }
void WrestlerRecruitDisplayController::AddDeeplinkEvent(const std::string&) { NOT_BUILT(); }
void WrestlerRecruitDisplayController::ShowButtonsBar() { NOT_BUILT(); }
void WrestlerRecruitDisplayController::HideButtonsBar() { NOT_BUILT(); }

bool WrestlerRecruitDisplayController::IsActive() const
{
    NOT_BUILT();
    return false;
}
