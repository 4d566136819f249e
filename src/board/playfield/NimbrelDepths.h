#pragma once

/// How far each part of the playfield lies from the eye. The smaller one hides the larger one.
namespace NimbrelDepths
{
inline constexpr float BACKGROUND_Z_DEPTH = 500;
inline constexpr float CAT_BAR_BG_Z_DEPTH = 499;
inline constexpr float CAT_BAR_TRIM_Z_DEPTH = 498;
inline constexpr float CAT_BAR_CELL_Z_DEPTH = 497;
inline constexpr float BOARD_CELL_Z_DEPTH = 400;
inline constexpr float BOARD_CELL_SHADOW_Z_DEPTH = 399;
inline constexpr float BOARD_CELL_BORDER_Z_DEPTH = 398;
inline constexpr float BOARD_CELL_CORNER_Z_DEPTH = 397;
/// Cats resting in the bar; those on the board lie before them, in the order in which they are stacked.
inline constexpr float CAT_STANDARD_Z = 300;
inline constexpr float CAT_HINT_Z = 255;
inline constexpr float CAT_DRAGGING_Z = 250;
}  // namespace NimbrelDepths
