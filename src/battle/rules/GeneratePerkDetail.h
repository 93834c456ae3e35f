#pragma once

// Whether perks that create gems apply, and how strongly, for the own side and for the opponent's.
struct GeneratePerkDetail {
    bool self = false;
    float selfValue = 0;
    bool opponent = false;
    float opponentValue = 0;
};
