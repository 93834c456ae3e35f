#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Image;
class QuestData;
class Text;

// The next match of the campaign: against whom, where, and how strong they are.
class CareerTheRoadController : public Component {
    COMPONENT(CareerTheRoadController, Component)
public:
    void Populate(const Ptr<QuestData>& quickQuest); // none: only the book

    Ref<Text> txtMatchName, txtTourName, txtTalent, txtSign;
    Ref<SceneObject> singleMatch, tagMatch, talentGroup;
    Ref<Image> imgOpponent_s, imgOpponent_t1, imgOpponent_t2;

private:
    void ShowOpponents(const QuestData& quest);
};
