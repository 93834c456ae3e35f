#pragma once
#include "ui/stack/ScreenInfo.h"

// The owner of a strip of tabs: answers what may be opened, and gives the pages their parameters.
class IUITabController {
public:
    virtual ~IUITabController() = default;
    virtual Ptr<ScreenInfo> GetScreenInfo(const std::string& templateName) { return nullptr; }
    virtual bool CanTabBeOpened(const std::string& templateName) { return true; }
    virtual bool CanTabBeClosed(const std::string& templateName) { return true; }
    virtual void OnTabChangeStart() {}
    virtual void OnTabChanged() {}
    virtual bool CanTabBeClicked(int index, bool suppressEvent) { return true; }
};
