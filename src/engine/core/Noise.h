#pragma once

// Smooth noise over a plane, from 0 to 1; about 0.5 at whole numbers. Always the same for the same place.
float PerlinNoise(float x, float y);
