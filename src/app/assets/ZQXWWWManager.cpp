#include "app/assets/ZQXWWWManager.h"
#include "engine/system/Clock.h"

DESCRIBE(ZQXWWWManager) {}

static constexpr double kPatience = 30, kPatienceAfterResume = 5; // s

Ptr<ZQXWWWManager::WWWInfo> ZQXWWWManager::RegisterWWW(Ptr<WebRequest> request)
{
    auto info = New<WWWInfo>();
    info->uwr = std::move(request);
    info->lastActivityTime = Clock::Real();
    m_running.Add(info);
    info->uwr->Send();
    return info;
}
Routine ZQXWWWManager::WaitForWWWCoroutine(Ptr<WWWInfo> info)
{
    if (info && !info->IsOver()) co_await Until([info] { return info->IsOver(); });
}

void ZQXWWWManager::OnFrame()
{
    const double now = Clock::Real();
    for (size_t i = m_running.size(); i-- > 0;) {
        WWWInfo& info = *m_running[i];
        if (!info.IsOver()) {
            const bool resumed = info.lastActivityTimeSinceResumeApp >= 0;
            double& last = resumed ? info.lastActivityTimeSinceResumeApp : info.lastActivityTime;
            const float progress = info.uwr->Progress();
            if (progress != info.progress) last = now;
            info.progress = progress;
            if (now - last < (resumed ? kPatienceAfterResume : kPatience)) continue;
            info.uwr->Abort();
            info.uwr = nullptr;
        }
        m_running.RemoveAt(i);
    }
}
void ZQXWWWManager::OnAppPause(bool paused)
{
    if (paused) return;
    for (const Ptr<WWWInfo>& info : m_running) {
        if (info->IsOver() || info->lastActivityTimeSinceResumeApp >= 0) continue;
        info->lastActivityTimeSinceResumeApp = Clock::Real();
        info->progress = info->uwr->Progress();
    }
}
