#pragma once
#include "factions/feud/FeudView.h"
#include "ui/stack/UIScreen.h"

class FactionFeudMember;
class FigurePicture;
class Image;
class Text;
class WrestlerTileScript;

// Whom the player fights in a feud: first a member of the other team, then one of that member's superstars.
class FactionFeudOpponentSelectionController : public UIScreen, public FeudView {
    COMPONENT(FactionFeudOpponentSelectionController, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_factionFeud_opponentSelection";
    enum class DisplayMode { MemberSelection, WrestlerSelection };
    struct Card {
        RECORD(Card)
        Ref<Text> name, talent, superstars;
        Ref<Image> emblem;
        Ref<SceneObject> grid;
        Ref<FigurePicture> figure; // his strongest
    };

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void RedrawFactionFeudData() override;

    void onClickNext() { CycleOpponent(true); } // the next member who can be claimed
    void onClickPrev() { CycleOpponent(false); }
    void onClickSelect();
    std::string GetTitle() const;

private:
    void CycleOpponent(bool isNext);
    void Slide(const Ref<SceneObject>& before, bool isNext);
    void ShowOpponent(const std::string& memberId); // or the first one, if that can't be claimed
    void Fill(const Card& card, const Ptr<FactionFeudMember>& member, const std::string& symbol);
    void Leave();
    void OnClaimed(std::string memberId, bool success);
    void onClickWrestler(Ref<WrestlerTileScript> tile);
    void TellOfClaim();

    Card opponentCard, ownCard;
    Ref<SceneObject> opponentSide, ownSide, middle, previousButton, nextButton, selectButton, wrestlerTileTemplate;

    DisplayMode displayMode = DisplayMode::MemberSelection;
    std::string m_shown; // the member's id
    int lastKnownState = 0;
    bool m_isClaiming = false, m_isLeaving = false;
};
