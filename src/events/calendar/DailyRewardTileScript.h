#pragma once
#include "engine/scene/Component.h"

class DailyRewardData;
class Text;

// A day in the older calendar of logins.
class DailyRewardTileScript : public Component {
    COMPONENT(DailyRewardTileScript, Component)
public:
    void Populate(const DailyRewardData& day, bool isToday);

    Ref<Text> mTextDay, mTextTitle, mTextDescription;
    Ref<SceneObject> mDefaultItem, mTodayItem, mKeyItem, mNodeRoot;
};
