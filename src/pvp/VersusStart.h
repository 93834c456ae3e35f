#pragma once

class PVPOffensiveSSController;

// From the team screen into the ring: who may fight, what the battle must know of both sides, the questions before a start.
namespace VersusStart {
void Begin(PVPOffensiveSSController& screen);
}
