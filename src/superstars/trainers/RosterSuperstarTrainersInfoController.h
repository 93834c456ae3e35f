#pragma once
#include "ui/stack/UIScreen.h"

class Image;

// The page by which a tutorial explains trainers.
class RosterSuperstarTrainersInfoController : public UIScreen {
    COMPONENT(RosterSuperstarTrainersInfoController, UIScreen)
public:
    void Setup() override;
    void OnFrame() override; // the back key leads on like a tap on the tutorial's target

private:
    Ref<Image> voskarImage;
    std::string superstarGroup; // whose portrait it shows
};
