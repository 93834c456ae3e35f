#pragma once
#include "app/startup/SpindleStartUpScene.h"

// For the sources of the start-up machine alone.

// A phase of the start, timed for the reports.
class StartUpPhase {
public:
    explicit StartUpPhase(const char* label);
    void Done(const std::string& dataSize = "0") const;

private:
    const char* m_label;
    double m_started;
};

// Goes on with `next(self, answer)` when the promise is resolved. If it is rejected, or if `next` fails, the player is offered
// a way on. A start-up that has ended meanwhile hears nothing.
template <class T, class Next>
void SpindleStartUpScene::Then(const Promise<T>& promise, Next next)
{
    Ref<SpindleStartUpScene> self = this;
    promise
        .Chain([self, next](const auto&... answer) {
            if (self) next(*self, answer...);
        })
        .Catch(Bind(this, &SpindleStartUpScene::OfferReload));
}

// The same for what deals with its failures itself: it asks for the step again.
template <class T, class Next>
void SpindleStartUpScene::ThenOrRetry(const Promise<T>& promise, Next next)
{
    Ref<SpindleStartUpScene> self = this;
    promise
        .Then([self, next](const auto&... answer) {
            if (self) next(*self, answer...);
        })
        .Catch([](const std::exception&) {});
}
