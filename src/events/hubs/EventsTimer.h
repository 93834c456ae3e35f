#pragma once
#include "engine/core/Callback.h"
#include "engine/core/DateTime.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Text;

// A label that counts down, once a second. Time goes on while it is off, and while the player is in another app.
//
//     timer->Refresh();
//     timer->UpdateTimer(600, Bind(this, &GrandTourTile::OnOver));
class EventsTimer : public Component {
    COMPONENT(EventsTimer, Component)
public:
    void UpdateTimer(uint32_t seconds, Callback<> done);
    void Refresh();
    void StopUpdateTimer() { m_run.Stop(); }
    uint32_t GetTime() const; // seconds left

    virtual std::string EndStringFormat() const;
    virtual std::string CountdownStringFormat(const std::string& timer) const { return timer; }

    void OnEnabled() override { Refresh(); }

    Ref<Text> txtTimer;
    int updateFrequency = 1;

private:
    Routine Run();

    bool m_isReady = false;
    DateTime m_end; // of the server's clock
    Callback<> m_done;
    RoutineHandle m_run;
};

// One with a text of its own around the time, and nothing at the end.
class SimplifyTimer : public EventsTimer {
    COMPONENT(SimplifyTimer, EventsTimer)
public:
    using EventsTimer::UpdateTimer;
    void UpdateTimer(uint32_t seconds, const std::string& format, Callback<> done);
    std::string EndStringFormat() const override { return ""; }
    std::string CountdownStringFormat(const std::string& timer) const override;

    std::string formatCountdownString;
};
