#pragma once
#include "events/hubs/EventBase_R46.h"

class ChapterData;
class CircuitTileCell;

// The tile of a book of the campaign, in a hub or where the player chooses one: stars, the talent that it wants, how long it is open.
class CareerTourItemBase : public EventBase_R46 {
    COMPONENT(CareerTourItemBase, EventBase_R46)
public:
    void Populate(const Ptr<ChapterData>& tour);
    virtual void OnTap() {}
    void OnTourRewardTap();
    void OnFocusScreen() override;

    Ref<Text> txtTourProgress, txtTourTalent;
    Ref<SceneObject> completedPanel, talentGroup;
    Ptr<ChapterData> chapterData; // its first chapter
    Ptr<CircuitTileCell> cell;

protected:
    virtual void SetLockPanel(); // by league
    virtual bool HasBadge() { return false; }

private:
    void ShowStars();
    void CheckBadgeState();
};
