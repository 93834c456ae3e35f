#pragma once

class Component;

// Covers outlive the scenes whose cameras show them, so they look for a new one after each change.
// `cover` is a component beside the canvas; without a canvas nothing happens.
enum class CoverLayers { Usual, WithServerLoading };

// Shows the canvas by the first camera that sees one of the layers for covers, and moves its objects to that layer.
void ShowByCoverCamera(const Component& cover, CoverLayers layers);
bool HasServerLoadingCamera();
// A camera that serves covers alone is switched off with them.
void DisableCoverCamera(const Component& cover);
