#pragma once
#include "engine/scene/Component.h"

class WrestlerRecruitSequenceController;

// Beside the animator that announces a new trainer, coach or mentor: with the end of its clip the recruit goes on.
class MentorRecruitAnimController : public Component {
    COMPONENT(MentorRecruitAnimController, Component)
public:
    void SetMentorAnimComplete();

    Ref<WrestlerRecruitSequenceController> recruitSequenceController;
};
