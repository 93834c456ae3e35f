#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class EraAndStableData;
class Image;
class Text;
struct ScoutMissionSlotRequirement;

// Who may scout today: logos of groups, names of those that have none, stars, and the gender.
class FBScoutRequirementScript_R53 : public Component {
    COMPONENT(FBScoutRequirementScript_R53, Component)
public:
    void Populate(const ScoutMissionSlotRequirement& needed);

private:
    void ShowStars(const List<std::string>& groups);
    bool ShowLogo(const EraAndStableData& group);

    List<Ref<Image>> reqIcons, reqRarityStars;
    Ref<SceneObject> starGroup, objRarityStar; // the row of stars lies in the group
    Ref<Image> newRarityStar;                  // stands for more than five
    Ref<Text> txtNewRarityStar, reqText, genderReqText;
    int m_logos = 0;
};
