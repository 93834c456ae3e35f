#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Animator;
class Image;
class Material;
class MentorBonusIcon;
class MentorItemData;
class Text;
class WrestlerTileScript;

// A mentor in a list: what he brings, and whether he is free, busy, chosen, or yet to be recruited. The player can do that here.
class MentorTitle_R49 : public Component {
    COMPONENT(MentorTitle_R49, Component)
public:
    using TileCallback = Callback<const Ref<MentorTitle_R49>&>;

    void Populate(const Ptr<MentorItemData>& mentor, Callback<> recruited, TileCallback selected);
    void UpdateStatusButton();
    void PlayEquipVFX(); // for the one who has just been set
    const Ptr<MentorItemData>& mentorItemData() const { return m_mentor; }

    void OnClickTile();
    void OnClickFind();
    void OnClickViewButton();
    void OnClickGetNow();

    // Parts of the template
    Ref<WrestlerTileScript> mTile;
    Ref<Text> mentorName, lbBuff, lbTraining, avaiableText;
    Ref<MentorBonusIcon> buffIcon;
    Ref<Image> iconGem;
    Ref<SceneObject> equipedBeltGroup, inuseBadgeGroup, breakBadgeGroup, currentGroup, selectedGroup, getButton, findGroup, avaiableGroup;
    Ref<Animator> animator;

private:
    Ptr<MentorItemData> m_mentor;
    TileCallback m_OnClickTileAction;
    Callback<> RecruitedCallBack;
    Ptr<Material> mMatGrayscale;
};
