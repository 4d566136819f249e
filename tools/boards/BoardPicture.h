#pragma once

#include <string>

class Board;
class CatDefinitionCollection;

/// A board with its solution, and its decoys in the corner: an SVG picture for people who choose boards.
std::string DrawBoardPicture(const Board& board, const CatDefinitionCollection& definitions);
