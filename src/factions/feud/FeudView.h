#pragma once

// A screen that shows something of the feud. While it is the top one, it hears what is new:
//
//     class FactionFeudController : public UIScreen, public FeudView {
//         void RedrawFactionFeudData() override; // reads FactionFeudManager anew
//     };
class FeudView {
public:
    virtual ~FeudView() = default;
    virtual void RedrawFactionFeudData() = 0;
    virtual void UpdateLeaderboardUI() {} // new ranks of factions and members
};
