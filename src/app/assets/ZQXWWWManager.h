#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"
#include "engine/net/WebRequest.h"

// The downloads of content that are under way. They have no time-out of their own: one that makes no progress for 30 s, or
// for 5 s after the game was in the background, is given up here.
class ZQXWWWManager : public ZQXSingleton<ZQXWWWManager> {
    COMPONENT(ZQXWWWManager, ZQXSingleton<ZQXWWWManager>)
public:
    struct WWWInfo : Shared {
        Ptr<WebRequest> uwr; // none once it was given up
        double lastActivityTime = 0, lastActivityTimeSinceResumeApp = -1;
        float progress = 0;

        bool IsOver() const { return !uwr || uwr->IsDone(); }
        bool HasAnswer() const { return uwr && uwr->IsDone() && uwr->Error().empty(); }
        std::string Error() const { return uwr ? uwr->Error() : "timeout"; }
    };

    Ptr<WWWInfo> RegisterWWW(Ptr<WebRequest> request); // sends it, too
    static Routine WaitForWWWCoroutine(Ptr<WWWInfo> info);

    void OnFrame() override;
    void OnAppPause(bool paused) override;

private:
    List<Ptr<WWWInfo>> m_running;
};
