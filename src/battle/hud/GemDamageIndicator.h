#pragma once
#include "engine/scene/Component.h"

class Outline;
class Text;

// The number that shows over a gem: it rises a little and goes. Whoever changes it meanwhile lets it stay as long again.
class GemDamageIndicator : public Component {
    COMPONENT(GemDamageIndicator, Component)
public:
    void OnCreated() override;
    void OnFrame() override;

    Ref<Text> label;      // found below it unless it is set
    Ref<Outline> outline; // as well

private:
    std::string m_shown;
    double m_start = 0; // game time
};
