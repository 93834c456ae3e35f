#pragma once
#include "core/Singleton.h"

// The title of the top screen, with its back button.
class TopMenuTitleBarController : public Singleton<TopMenuTitleBarController> {
    COMPONENT(TopMenuTitleBarController, Singleton<TopMenuTitleBarController>)
public:
    void ShowTitleBar(const std::string& shortName);
    void HideTitleBar(bool goingBackward, const std::string& nextShortName);
    bool IsVisible() const;
    void UpdateNodeBestScore();

    bool isClickOnAmbushButton = false;
};
