#pragma once
#include "engine/scene/Component.h"

class Animator;
class Image;
class Text;
struct LeagueOpening;

// A line that names something that a league opens. In the league-up moment also the rewards carry one, for its animator.
class LeagueFeatureTile_r42 : public Component {
    COMPONENT(LeagueFeatureTile_r42, Component)
public:
    void Show(const LeagueOpening& opening);

    Ref<Image> featureImage;
    Ref<Text> featureText;
    Ref<Animator> animator;
};
