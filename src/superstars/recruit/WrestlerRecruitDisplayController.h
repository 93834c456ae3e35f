#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class AudioClip;
class Canvas;
class ClassTierInfoController;
class Image;
class Text;
class UITweenController;

// Introduces a superstar that has just been recruited, over his entrance on the stage of WrestlerRecruitSequenceController.
class WrestlerRecruitDisplayController : public Component {
    COMPONENT(WrestlerRecruitDisplayController, Component)
public:
    static Ref<WrestlerRecruitDisplayController> Instance(); // makes it on first use; none outside the front end
    static bool HasInstance() { return bool(Instance()); }

    void Populate(const Ptr<PosterData>& poster, bool triggerFromOpenGacha);
    void OnClickAdvance();
    void OnClickSkip();
    void AddDeeplinkEvent(const std::string& link); // closes it, then follows the link
    void ShowButtonsBar();
    void HideButtonsBar();
    bool IsActive() const;

    void OnFirstFrame() override;

    Callback<> completeCallback, skipCallback; // of those who open a gacha: set before, cleared afterwards
    bool isShowed = false;
    bool isStartFuncCalled = false;
};
