#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Image;
class LKOpponentData;
class PVEPrepScreenWrestlerSlot;
class Text;

// One possible opponent: his two superstars, his name, and how strong he is.
class PVPOpponentMatchTileScript : public Component {
    COMPONENT(PVPOpponentMatchTileScript, Component)
public:
    void Populate(const Ptr<LKOpponentData>& opponent);
    const Ptr<LKOpponentData>& data() const { return mData; }
    List<Ref<PVEPrepScreenWrestlerSlot>> slotScripts() const { return {OpponentSlot1, OpponentSlot2}; }

    void UpdateLinkBadge(); // once the links of both teams are known
    static void ShowLink(const Ref<Image>& picture, const Ptr<WrestlerItem>& superstar, bool isOpponent); // off without one
    void UpdateRPSFXSequence(float wait);
    void StopRPSCoroutine();

    void OnClickTalent() { onClickTalent(); }

    List<Ptr<WrestlerItem>> opponentItems; // those that the tables know
    Callback<> onClickTalent;

    // Parts of the template
    Ref<PVEPrepScreenWrestlerSlot> OpponentSlot1, OpponentSlot2;
    Ref<Text> OpponentName, OpponentElo, TeamTalent;
    Ref<Text> val_BoostCounter; // says also when some of them together are worth more than the rules allow
    Ref<Image> OpponentLinkArt;

private:
    Ptr<LKOpponentData> mData;
};
