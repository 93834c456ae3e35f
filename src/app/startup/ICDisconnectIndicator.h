#pragma once
#include "core/Singleton.h"

class TFServerOp;

// Tells the player that a request has failed, or that the session is no longer valid.
class ICDisconnectIndicator : public Singleton<ICDisconnectIndicator> {
    COMPONENT(ICDisconnectIndicator, Singleton<ICDisconnectIndicator>)
public:
    static bool CanBeShown();
    void Show(const Ptr<TFServerOp>& operation, Callback<> retry);
    void ShowUnauthorized(bool multipleDevices = false);
    void Hide();
    void OnPressReload();
    void OnPressQuit();
    bool IsShowing() const { return isShowing; }
    void SetShowing(bool showing) { isShowing = showing; }

    void OnFrame() override;

    bool isShowing = false; // requests with a prompt of their own set it, too
};
