#pragma once

#include <span>
#include <vector>

#include "engine/model/Board.h"
#include "platform/data/Rng.h"

// Finds the 3x3 block that covers most of some cells, given by their index. One of them lies at its corner. The
// usable cells of the block are claimed, marked busy, so that the next search looks elsewhere; they are the result.
namespace engine::MaskArea3 {

std::vector<int> findMaskWithPoints(Board& board, std::span<const int> points);

// The same, but only some cells, drawn at random, are tried as the corner; one at least.
std::vector<int> findRandomMaskWithPoints(Board& board, std::span<const int> points, int numberAttempts,
                                          platform::Rng& rng);

}  // namespace engine::MaskArea3
