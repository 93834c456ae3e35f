#include "ui/effects/FX_DelayControl.h"

DESCRIBE(FX_DelayControl) { FIELDS(loopTimes, fx1, fx2, fx3, delayTime1, delayTime2) }

void FX_DelayControl::OnFirstFrame()
{
    for (const Ref<SceneObject>& effect : {fx1, fx2, fx3}) effect->SetActive(false);
    m_loop = StartRoutine(Alternate());
}

void FX_DelayControl::OnFrame()
{
    if (loopTimes < 1) m_loop.Stop();
}

Routine FX_DelayControl::Alternate()
{
    for (bool second = false;; second = !second) {
        fx1->SetActive(false); // begins again
        fx1->SetActive(true);
        fx2->SetActive(!second);
        fx3->SetActive(second);
        co_await Seconds(second ? delayTime2 : delayTime1);
    }
}
