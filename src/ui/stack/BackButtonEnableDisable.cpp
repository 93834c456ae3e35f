#include "ui/stack/BackButtonEnableDisable.h"

#include "ui/stack/BackButtonManager.h"

DESCRIBE(BackButtonEnableDisable) { FIELDS(onBack) }

void BackButtonEnableDisable::RegisterBackButton(bool yes)
{
    if (!BackButtonManager::HasInstance()) return;
    const Callback<> call = Bind(this, &BackButtonEnableDisable::OnBackButtonCallback);
    yes ? BackButtonManager::Instance()->AddBackCall(call) : BackButtonManager::Instance()->RemoveBackCall(call);
}

void BackButtonEnableDisable::OnBackButtonCallback()
{
    RunAll(onBack);
    onBackButton();
}
