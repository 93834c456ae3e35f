#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class FactionFeudMatchup;
class Image;
class Text;
class UITweenController;

// Who the player's faction is in the feud, and whom it fights just now: a panel that comes in from the side, and goes again.
class FeudTeamInfo : public Component {
    COMPONENT(FeudTeamInfo, Component)
public:
    void Toggle();
    void Hide();
    bool IsShown() const { return m_isShown; }

    void OnEnabled() override;
    void OnDisabled() override { m_isShown = false; }

    Ref<UITweenController> ShowTeamInfoPopupTween, HideTeamInfoPopupTween;
    List<Ref<SceneObject>> sides; // the own one first, as below
    List<Ref<Image>> emblems;
    List<Ref<Text>> names, facts, warScores, brawlScores;

private:
    void Populate();
    void ShowScores(size_t side, int64_t warScore, const Ptr<FactionFeudMatchup>& brawl);

    bool m_isShown = false;
};
