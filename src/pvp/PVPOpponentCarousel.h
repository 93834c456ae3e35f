#pragma once
#include "ui/lists/EndlessCarousel.h"

class LKOpponentData;
class PVPOpponentMatchTileScript;
class Text;

// The opponents that the player can choose from. It shows all of them once before it lets itself be turned.
class PVPOpponentCarousel : public EndlessCarousel {
    COMPONENT(PVPOpponentCarousel, EndlessCarousel)
public:
    void PopulateOpponentsData(const List<Ptr<LKOpponentData>>& opponents);
    void PopulateLockedOpponent(const Ptr<LKOpponentData>& opponent); // of a revenge: nobody else
    void ScrollAuto();                                                // presents all of them, the first at the end
    void Stop() override;

    Ref<PVPOpponentMatchTileScript> Current() const; // none without opponents
    bool IsPresenting() const { return mIsAutoEnabled; }

    Callback<> onClickTalent;

    // Parts of the template
    Ref<SceneObject> OpponentMatchPrefab;
    Ref<Text> OpponentNumLabel;
    float ScrollAutoStartDelay = 0.1f, ScrollAutoPauseDelay = 0.2f;

protected:
    bool MayTurn() const override { return !mIsAutoEnabled; }
    void UpdateCurrent() override;

private:
    void ShowTiles(const List<Ptr<LKOpponentData>>& opponents);
    Routine Present();

    List<Ref<PVPOpponentMatchTileScript>> mOpponents; // those beyond mOpponentCount are kept for later
    int mOpponentCount = 0;
    bool mIsAutoEnabled = false;
};
