#pragma once

class InvasionMapSetDefensiveTeam_r28;

// From the places of a node into the ring: who may fight there, what the battle must know of both sides, and the server, which keeps
// the place for the player until the fight is over.
namespace InvasionAttack {
void Begin(InvasionMapSetDefensiveTeam_r28& screen);
void Disrupt(const char* reason); // no battle came of the one that has begun: the place is free again
}
