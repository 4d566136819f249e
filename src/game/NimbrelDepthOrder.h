#pragma once

class NimbrelGameModel;

/// Keeps cats that lie across each other readable. New depths are noted in the game's history, so that they come back
/// with a saved game.
namespace NimbrelDepthOrder
{
inline constexpr int MAX_Z_COORDINATE = 12;

/// The depth for a cat that is put on top. When that is too high, all are numbered anew.
int GetNextCatCoordinate(NimbrelGameModel& game, int catIndex);
/// A cat that was just put down goes under those that it would hide completely, alone or together with others; one that
/// is known to lie right goes under all that lie across it, since they are the ones to be moved. Any other stays on top
/// rather than vanish itself.
void SlideUnderOthers(NimbrelGameModel& game, int catIndex, bool isKnownToBeRight);
/// Whether the other cats from that depth upwards cover all that this one has on the board. What hangs over the edge
/// doesn't count: it may be off the screen.
bool IsBuried(const NimbrelGameModel& game, int catIndex, int fromDepth);
}  // namespace NimbrelDepthOrder
