#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"

// The back key closes what was shown last. Whoever shows something that can be closed adds its callback, and removes it
// when the thing is gone. Without any the key asks whether to quit.
class BackButtonManager : public Singleton<BackButtonManager> {
    COMPONENT(BackButtonManager, Singleton<BackButtonManager>)
public:
    void AddBackCall(Callback<> call); // once, however often it is added
    void RemoveBackCall(const Callback<>& call);
    bool canProcess() const;

    // The same two for callers that may run without a manager.
    static void Listen(Callback<> call);
    static void StopListening(const Callback<>& call);
    // For what can't be closed yet: until it stops listening, the key does nothing, and makes no sound.
    static void Swallow(Callback<> call);

    void OnFrame() override;

private:
    void ForgetTheGone(); // who has not stopped listening

    List<Callback<>> mBackCalls;
    List<Callback<>> m_silent; // of those
};
