#pragma once
#include "engine/scene/Component.h"

class AudioClip;
class RecyclingList;
class SBGMainController;

// Brings the box's top area over the list when the player has scrolled down and rests there.
class SBGScrollEventHandler : public Component {
    COMPONENT(SBGScrollEventHandler, Component)
public:
    static constexpr float SHOW_TOP_AREA_COUNTER_THRESHHOLD = 3.69f; // seconds

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

    Ref<SBGMainController> sbgMain;
    Ref<RecyclingList> scroller;
    Ptr<AudioClip> topBannerShowSound, topBannerHideSound;

private:
    void OnScrollingChanged(RecyclingList& list, bool isMoving);
    bool IsAtTop() const;
    float GetOutside() const;
    float GetInside() const;

    float _noDragTimeCounter = 0;
    bool _shouldCountNoDragTime = false;
};
