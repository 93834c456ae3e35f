#include "analytics/PaymentFunnel.h"

#include "engine/core/NotBuilt.h"

void PaymentFunnel::SetCategory(Category, const Ptr<OffersData>&) { NOT_BUILT(); }
void PaymentFunnel::SetStep(Step step, const Ptr<OffersData>&, const std::string&)
{
    NOT_BUILT();
    if (step == ignoreStep) ignoreStep = Step::None;
}
void PaymentFunnel::SetStepNECLoaded(const std::string&) { NOT_BUILT(); }
