#pragma once

#include "engine/ui/ui_part.h"

#include <vector>

namespace engine {

/// Lays out the objects right below its own. They come in the order of the tree; hidden ones take no room.
class Container : public UiPart {
public:
    /// Puts every child into its part of this room.
    virtual void arrange(glm::vec2 size) = 0;

    static Container* of(const SceneObject& object);

protected:
    std::vector<Place*> places() const;
};

/// What Row and Column share.
///
/// - `spacing`: between two children.
/// - `padding`: around them all; `12` or `[left, top, right, bottom]`.
/// - `align`: where they stand when there is room left over, such as "Center" or "TopRight".
/// - `fill`: on, unless switched off: children without a size of their own are as high as the row (as wide as the
///   column).
/// - `expand`: children share the room that is left over; else only those that `grow` do.
///
/// When there is too little room, texts and the like are squeezed first.
class Line : public Container {
public:
    void describe(Fields& fields) override;
    void arrange(glm::vec2 size) override;

protected:
    virtual bool isRow() const = 0;

    float lengthOfGaps(std::size_t children) const;
    std::vector<float> share(float room, const std::vector<Wish>& wishes, const std::vector<Place*>& children) const;
    float widthInColumn(Place& child, float room) const;

    float spacing_ = 0;
    Edges padding_;
    Anchor align_ = Anchor::TopLeft;
    bool fills_ = true, expands_ = false;
};

/// Children side by side, from the left.
class Row : public Line {
public:
    Row() { align_ = Anchor::Left; }
    Wish wishedWidth() override;
    Wish wishedHeight(float width) override;

protected:
    bool isRow() const override { return true; }
};

/// Children below each other, from the top.
class Column : public Line {
public:
    Column() { align_ = Anchor::Top; }
    Wish wishedWidth() override;
    Wish wishedHeight(float width) override;

protected:
    bool isRow() const override { return false; }
};

/// Children in cells of one size, from the top left, row by row.
///
/// - `columns`: how many; `0` for as many as fit. Or `rows`, with as many columns as that takes.
/// - `cellSize`: `[width, height]`; without a width the columns share the room.
/// - `spacing`: `[across, down]`; `padding`; `align`: where the cells stand in room that is left over.
/// - `spread`: the columns stand further apart instead, until they fill the width.
class Grid : public Container {
public:
    void describe(Fields& fields) override;
    void arrange(glm::vec2 size) override;
    Wish wishedWidth() override;
    Wish wishedHeight(float width) override;

private:
    struct Cells {
        int columns, rows;
        glm::vec2 size;
    };
    Cells cellsFor(float width) const;
    /// The number of columns; 0 when the room decides.
    int givenColumns() const;

    int columns_ = 0, rows_ = 0;
    GivenSize cellSize_{100, 100};
    glm::vec2 spacing_{0};
    Edges padding_;
    Anchor align_ = Anchor::TopLeft;
    bool spreads_ = false;
};

}  // namespace engine
