#pragma once
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class MomentPosterDetailController_R57;
class MomentPosterItem;
class MomentPosterTileScript_R57;
class Text;

// The tab that shows a moment poster beside itself with one more star, and whom that takes.
class MomentPosterEvolveTabController : public Component {
    COMPONENT(MomentPosterEvolveTabController, Component)
public:
    void Populate(const Ptr<MomentPosterItem>& poster, const Ref<MomentPosterDetailController_R57>& detail);

    // Parts of the template
    Ref<SceneObject> currentAnchor, nextAnchor, maxAnchor, tileTemplate;
    Ref<SceneObject> superstarAnchor, superstarTemplate;
    Ref<SceneObject> requiredGroup, infoGroup, arrow;
    Ref<Text> minimumText;

private:
    void ShowSuperstars(const MomentPosterItem& next);

    Ref<MomentPosterTileScript_R57> m_current, m_next;
};
