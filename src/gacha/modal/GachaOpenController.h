#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

class GachaEventStatus;

// Opens one event of loot as a bag, in place of the explanation of an item.
class GachaOpenController : public ZQXSingleton<GachaOpenController> {
    COMPONENT(GachaOpenController, ZQXSingleton<GachaOpenController>)
public:
    void OpenGachaModal(const Ptr<GachaEventStatus>& event) { StartRoutine(Open(event)); }
    void SetInputLock(bool locked);

    void OnDestroyed() override;

private:
    Routine Open(Ptr<GachaEventStatus> event);

    bool mInputLock = false;
};
