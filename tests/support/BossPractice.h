#pragma once

// From the home into a battle against the boss without a lobby: the player's first superstar, and two companions who fight as he does.
void BeginBossPractice();
