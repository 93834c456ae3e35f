#include "tutorial/NewbieModularFTUEController.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(NewbieModularFTUEController)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
}

bool NewbieModularFTUEController::IsModularFTUECompleted()
{
    NOT_BUILT();
    return true;
}
int NewbieModularFTUEController::LoadProgress()
{
    NOT_BUILT();
    return 0;
}
void NewbieModularFTUEController::CallModularFTUEAction(ModularFTUEAction condition, const std::string& parameter) { NOT_BUILT(); }
void NewbieModularFTUEController::Populate(bool reportUI) { NOT_BUILT(); }
