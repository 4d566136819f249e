#pragma once

class SceneObject;

/// Copies a tree without waking it: no hook runs in the copy.
SceneObject& CopyTree(const SceneObject& source, SceneObject& parent);
