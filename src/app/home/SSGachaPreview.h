#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

// The superstar that stands in the ring of the home. Screens that show a superstar of their own send it away meanwhile.
class SSGachaPreview : public Singleton<SSGachaPreview> {
    COMPONENT(SSGachaPreview, Singleton<SSGachaPreview>)
public:
    void Show(bool show);
    void OnFirstFrame() override { Show(m_isWanted); }

private:
    Routine ShowOnceStarted();

    Ref<SceneObject> preview;
    bool m_isWanted = true;
    RoutineHandle m_waiting;
};
