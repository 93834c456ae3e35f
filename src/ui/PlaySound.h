#pragma once
#include "engine/core/Ptr.h"

class AudioClip;

// Once, and nothing without a sound or a player for it.
void PlaySound(const Ptr<AudioClip>& sound);
void PlaySound(const char* path); // "Sounds/Count"
void PlayErrorSound();
