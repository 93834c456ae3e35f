#pragma once
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

// The entrance of a recruited superstar: his poster is stamped and bursts, and he comes in.
class WrestlerRecruitSequenceController : public Component {
    COMPONENT(WrestlerRecruitSequenceController, Component)
public:
    void Populate(const Ptr<PosterData>& poster, bool isTriggerFromOpenGacha, Callback<> dismissed);
    void FinishPopulate();
    void SetMentorAnimComplete(); // by the clip that announces a member of an entourage
    void OnClickScreenToDismiss();

    bool SequenceActive = false;
    Event<> OnClickScreenToDismissEvent;

private:
    Callback<> onDismissCallback;
};
