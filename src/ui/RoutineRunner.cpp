#include "ui/RoutineRunner.h"

#include "engine/scene/Instantiate.h"

DESCRIBE(RoutineRunner) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

Ref<RoutineRunner> RoutineRunner::_instance;

void RoutineRunner::OnCreated()
{
    if (_instance) DestroySoon(this);
    else _instance = this;
}

bool RoutineRunner::Run(const std::string& id, Routine routine)
{
    if (!_instance) return false;
    Stop(id);
    const RoutineHandle running = _instance->StartRoutine(std::move(routine));
    _instance->routines.Set(id, running);
    return true;
}

void RoutineRunner::Stop(const std::string& id)
{
    if (!_instance) return;
    const RoutineHandle running = _instance->routines.Get(id);
    _instance->routines.Remove(id);
    if (running) running.Stop();
}

void RoutineRunner::StopAll()
{
    if (_instance) _instance->StopRoutines();
}
