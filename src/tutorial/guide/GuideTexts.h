#pragma once
#include <string>

// A sentence of a guide by its key, with all that it says about the player: "{0}" and "<user_name>" are his name,
// "<FinisherAbilityColor>" the gems that charge his best move.
std::string GuideSentence(const std::string& key);

// Who stands behind "<trainer_ss_name>"; for the next sentence alone.
void SetNextTrainer(const std::string& name);
