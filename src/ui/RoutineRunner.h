#pragma once
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

// Hosts routines of code that has no component of its own, by id. The first one in the scenes does the work.
class RoutineRunner : public Component {
    COMPONENT(RoutineRunner, Component)
public:
    static bool Run(const std::string& id, Routine routine); // in place of the one with that id; false without a runner
    static void Stop(const std::string& id);
    static void StopAll();

    void OnCreated() override;

private:
    static Ref<RoutineRunner> _instance;
    Map<std::string, RoutineHandle> routines;
};
