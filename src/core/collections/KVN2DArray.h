#pragma once

#include <algorithm>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <vector>

/// A grid of cells: (x, y) is column x of row y, and row 0 comes first.
template <class Cell>
class KVN2DArray
{
public:
    KVN2DArray() = default;
    /// All cells hold the type's zero. Throws `std::invalid_argument` for a negative size.
    KVN2DArray(int width, int height) : KVN2DArray(width, height, std::vector<Cell>(CountCells(width, height))) {}
    /// The cells row after row, as data files and servers write them. Throws when they don't fill the grid exactly.
    KVN2DArray(int width, int height, std::vector<Cell> cells) : _width(width), _height(height), data(std::move(cells))
    {
        if (data.size() != CountCells(width, height))
            throw std::invalid_argument("A grid of " + std::to_string(width) + " by " + std::to_string(height) +
                                        " cells came with " + std::to_string(data.size()));
    }

    int width() const { return _width; }
    int height() const { return _height; }
    const std::vector<Cell>& GetData() const { return data; }
    /// Only as many cells as there are: any other number changes nothing.
    void SetData(std::vector<Cell> newData)
    {
        if (newData.size() == data.size())
            data = std::move(newData);
    }

    bool Contains(int x, int y) const { return x >= 0 && x < _width && y >= 0 && y < _height; }
    /// Throws `std::out_of_range` outside the grid, as `Set` does.
    Cell At(int x, int y) const { return data[IndexOf(x, y)]; }
    void Set(int x, int y, Cell value) { data[IndexOf(x, y)] = value; }
    Cell SafeGetOrDefault(int x, int y, Cell defaultValue) const { return Contains(x, y) ? At(x, y) : defaultValue; }

    void FillArrayWithValue(Cell value) { std::fill(data.begin(), data.end(), value); }
    int GetValueCount(Cell value) const { return static_cast<int>(std::count(data.begin(), data.end(), value)); }

    bool operator==(const KVN2DArray&) const = default;

private:
    static std::size_t CountCells(int width, int height)
    {
        constexpr std::int64_t MOST_CELLS = 1 << 20;  // far beyond any board, and harmless to allocate
        const std::int64_t count = static_cast<std::int64_t>(width) * height;
        if (width < 0 || height < 0 || count > MOST_CELLS)
            throw std::invalid_argument("A grid of " + std::to_string(width) + " by " + std::to_string(height));
        return static_cast<std::size_t>(count);
    }

    std::size_t IndexOf(int x, int y) const
    {
        if (!Contains(x, y))
            throw std::out_of_range("Cell " + std::to_string(x) + ", " + std::to_string(y) + " lies outside the grid");
        return static_cast<std::size_t>(y) * _width + x;
    }

    int _width = 0, _height = 0;
    std::vector<Cell> data;
};

using KVN2DBoolArray = KVN2DArray<bool>;
using KVN2DIntArray = KVN2DArray<int>;
using KVN2DFloatArray = KVN2DArray<float>;
