#include "app/home/SSGachaPreview.h"

#include "app/startup/LoadingScreenController.h"
#include "app/startup/SpindleStartUpScene.h"

DESCRIBE(SSGachaPreview) { FIELDS(preview) }

void SSGachaPreview::Show(bool show)
{
    m_isWanted = show;
    m_waiting.Stop();
    if (show) m_waiting = StartRoutine(ShowOnceStarted());
    else preview->SetActive(false);
}

Routine SSGachaPreview::ShowOnceStarted()
{
    co_await Until([] {
        return SpindleStartUpScene::IsReady() &&
               (!LoadingScreenController::HasInstance() || LoadingScreenController::Instance()->IsPreloadDone());
    });
    preview->SetActive(true);
}
