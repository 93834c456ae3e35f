#pragma once
#include "app/startup/SceneFlowManager.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

// Returns to the front end and, under the cover of the loading screen, to a place in it.
class GotoFrontEnd : public Component {
    COMPONENT(GotoFrontEnd, Component)
public:
    static constexpr float populatedWaitDelay = 3; // s that it waits at most for the home to fill

    // Ignored while another return is under way.
    static void To(SceneFlowManager::ReturnLocation location, const std::string& info = {});
    static void Reset(); // forgets the return that is under way, so that another can begin

private:
    Routine DoToUIScreen(SceneFlowManager::ReturnLocation location);
    static bool PrepareJump(SceneFlowManager::ReturnLocation location, const std::string& info);

    std::string m_info; // what the place has to know: "room/type" of a faction boss
    static inline Ref<GotoFrontEnd> s_running;
};
