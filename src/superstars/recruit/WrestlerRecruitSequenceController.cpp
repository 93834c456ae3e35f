#include "superstars/recruit/WrestlerRecruitSequenceController.h"

#include "engine/core/NotBuilt.h"
#include "superstars/rows/PosterData.h"

DESCRIBE(WrestlerRecruitSequenceController) { OPERATIONS(SetMentorAnimComplete) }

void WrestlerRecruitSequenceController::Populate(const Ptr<PosterData>&, bool, Callback<> dismissed)
{
    NOT_BUILT();
    onDismissCallback = std::move(dismissed);
}

void WrestlerRecruitSequenceController::FinishPopulate()
{
    NOT_BUILT();
    OnClickScreenToDismiss();
}

void WrestlerRecruitSequenceController::SetMentorAnimComplete() { NOT_BUILT(); }

void WrestlerRecruitSequenceController::OnClickScreenToDismiss()
{
    NOT_BUILT();
    const Callback<> done = std::exchange(onDismissCallback, nullptr);
    OnClickScreenToDismissEvent();
    done();
}
