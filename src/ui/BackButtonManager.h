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

    void OnFrame() override;

private:
    List<Callback<>> mBackCalls;
};

// Hears the back key while its object is switched on.
class BackButtonEnableDisable : public Component {
    COMPONENT(BackButtonEnableDisable, Component)
public:
    void RegisterBackButton(bool yes);
    void OnBackButtonCallback() { onBackButton(); }
    void OnEnabled() override { RegisterBackButton(true); }
    void OnDisabled() override { RegisterBackButton(false); }

    Event<> onBackButton;
};
