/*
 * Rows, columns and grids first tell what room they wish for, then put their children into the
 * room they got. Widths come first, and heights are asked for a given width, since a child's
 * height may depend on it. Wishes and arrange() go through the same helpers, share() and
 * widthInColumn() for lines and cellsFor() for grids, so a height wished for at one width fits
 * what is later placed there. Nothing is kept between calls: the children are collected anew, and
 * in the same order, whenever they are needed.
 */
#include "engine/ui/container.h"

#include "engine/scene/component_types.h"

#include <cmath>
#include <numeric>

namespace engine {
namespace {

const Registered<Row> registeredRow;
const Registered<Column> registeredColumn;
const Registered<Grid> registeredGrid;

// Each axis stops at zero on its own, so padding wider than the object gives no room instead of a
// negative one.
glm::vec2 leftOver(glm::vec2 room, glm::vec2 used) { return glm::max(room - used, glm::vec2(0)); }

std::vector<Wish> widthsOf(const std::vector<Place*>& children) {
    std::vector<Wish> widths;
    for (Place* child : children) widths.push_back(child->wishedWidth());
    return widths;
}

/// What things in a line wish for together, with the room between and around them.
Wish sumOf(const std::vector<Wish>& wishes, float gaps) {
    // The gaps count in the least as well as in the preferred length, because only children can be
    // squeezed.
    Wish sum{gaps, gaps};
    for (const Wish& wish : wishes) {
        sum.least += wish.least;
        sum.preferred += wish.preferred;
    }
    return sum;
}

/// What the largest of them wishes for, with the room around it.
Wish largestOf(const std::vector<Wish>& wishes, float padding) {
    Wish largest;
    for (const Wish& wish : wishes) {
        largest.least = std::max(largest.least, wish.least);
        largest.preferred = std::max(largest.preferred, wish.preferred);
    }
    // Added after the comparison, so that the padding counts once and not per child.
    return {largest.least + padding, largest.preferred + padding};
}

}  // namespace

Container* Container::of(const SceneObject& object) {
    auto* container = object.component<Container>();
    // A disabled container counts as none, so callers need only check for null.
    return container && container->isEnabled() ? container : nullptr;
}

std::vector<Place*> Container::places() const {
    std::vector<Place*> found;
    forEachPlaceBelow(object(), [&](Place& place, bool isChild) {
        if (isChild && !place.ignoresLayout()) found.push_back(&place);
    });
    return found;
}

// ---- Row and Column ----

void Line::describe(Fields& fields) {
    fields("spacing", spacing_);
    fields("padding", padding_);
    fields("align", align_);
    fields("fill", fills_);
    fields("expand", expands_);
}

float Line::lengthOfGaps(std::size_t children) const {
    // Three children have two gaps. The check also keeps the unsigned children - 1 from wrapping
    // around when there are none.
    return children > 1 ? spacing_ * static_cast<float>(children - 1) : 0;
}

// Every child starts from its preferred length and gives up the same fraction of what it can
// spare. With room for 100, no gaps and wishes of 20 to 80 and 40 to 60, 140 are wished for and 80
// can be squeezed; squeeze is 40 / 80 = 0.5, and both get 50.
std::vector<float> Line::share(float room, const std::vector<Wish>& wishes, const std::vector<Place*>& children) const {
    float wished = lengthOfGaps(wishes.size()), squeezable = 0, shares = 0;
    for (std::size_t i = 0; i < wishes.size(); ++i) {
        wished += wishes[i].preferred;
        squeezable += wishes[i].preferred - wishes[i].least;
        shares += expands_ ? 1 : children[i]->grow();
    }
    // Stops at 1, where all have their least length; if that is still too much, the line runs past
    // its room.
    const float squeeze = squeezable > 0 ? std::clamp((wished - room) / squeezable, 0.f, 1.f) : 0;
    // With 60 left over and children that grow by 1 and 2, a share is 20 and they get 20 and 40
    // more. If none grows, the room stays free for the alignment.
    const float spare = shares > 0 ? std::max(room - wished, 0.f) / shares : 0;

    std::vector<float> lengths;
    for (std::size_t i = 0; i < wishes.size(); ++i) {
        const float share = expands_ ? 1 : children[i]->grow();
        lengths.push_back(wishes[i].preferred - squeeze * (wishes[i].preferred - wishes[i].least) + spare * share);
    }
    return lengths;
}

float Line::widthInColumn(Place& child, float room) const {
    // Used both for asking a child's height and for placing it, so that the two widths can't
    // differ.
    return fills_ && !child.hasWidth() ? room : child.wishedWidth().within(room);
}

void Line::arrange(glm::vec2 size) {
    const std::vector<Place*> children = places();
    const glm::vec2 room = leftOver(size, padding_.sum());

    // Wishes run along the line: widths in a row, heights in a column. A column has to settle each
    // child's width before it can ask for the height.
    std::vector<Wish> wishes;
    for (Place* child : children)
        wishes.push_back(isRow() ? child->wishedWidth() : child->wishedHeight(widthInColumn(*child, room.x)));
    const std::vector<float> lengths = share(isRow() ? room.x : room.y, wishes, children);
    const float used = std::accumulate(lengths.begin(), lengths.end(), lengthOfGaps(lengths.size()));

    const glm::vec2 align = pointOf(align_);
    // The y axis points up, so a column starts at its top and counts down. With a height of 100,
    // paddings of 10, 50 used and align.y at 0.5, it starts at 100 - 10 - 0.5 * 30 = 75.
    float next = isRow() ? padding_.left + align.x * std::max(room.x - used, 0.f)
                         : size.y - padding_.top - (1 - align.y) * std::max(room.y - used, 0.f);
    for (std::size_t i = 0; i < children.size(); ++i) {
        Place& child = *children[i];
        if (isRow()) {
            const float height = fills_ && !child.hasHeight() ? room.y : child.wishedHeight(lengths[i]).within(room.y);
            child.put({next, padding_.bottom + align.y * (room.y - height), lengths[i], height}, size);
            next += lengths[i] + spacing_;
        } else {
            const float width = widthInColumn(child, room.x);
            // Here next is the child's upper edge, while the rectangle starts at the lower one.
            child.put({padding_.left + align.x * (room.x - width), next - lengths[i], width, lengths[i]}, size);
            next -= lengths[i] + spacing_;
        }
    }
}

Wish Row::wishedWidth() {
    const std::vector<Wish> widths = widthsOf(places());
    return sumOf(widths, lengthOfGaps(widths.size()) + padding_.sum().x);
}

Wish Row::wishedHeight(float width) {
    const std::vector<Place*> children = places();
    // Shares the width out as arrange() will, so each child is asked about the width it is going
    // to have.
    const std::vector<float> lengths = share(width - padding_.sum().x, widthsOf(children), children);
    std::vector<Wish> heights;
    for (std::size_t i = 0; i < children.size(); ++i) heights.push_back(children[i]->wishedHeight(lengths[i]));
    return largestOf(heights, padding_.sum().y);
}

Wish Column::wishedWidth() { return largestOf(widthsOf(places()), padding_.sum().x); }

Wish Column::wishedHeight(float width) {
    std::vector<Wish> heights;
    for (Place* child : places())
        heights.push_back(child->wishedHeight(widthInColumn(*child, width - padding_.sum().x)));
    return sumOf(heights, lengthOfGaps(heights.size()) + padding_.sum().y);
}

// ---- Grid ----

void Grid::describe(Fields& fields) {
    fields("columns", columns_);
    fields("rows", rows_);
    fields("cellSize", cellSize_);
    fields("spacing", spacing_);
    fields("padding", padding_);
    fields("align", align_);
    fields("spread", spreads_);
}

int Grid::givenColumns() const {
    // A number of rows goes before a number of columns. Rounds up: 7 children in 3 rows take (7 +
    // 2) / 3 = 3 columns. An empty grid still gets 1, as 0 means that the room decides.
    return rows_ > 0 ? std::max(1, (static_cast<int>(places().size()) + rows_ - 1) / rows_) : columns_;
}

Grid::Cells Grid::cellsFor(float width) const {
    const float room = width - padding_.sum().x;
    const int count = static_cast<int>(places().size());
    Cells cells{givenColumns(), 0, {0, 0}};
    // One more spacing is added to the room because the last column has no gap behind it: 320 with
    // cells of 100 and gaps of 10 gives 330 / 110 = 3. The 0.01 keeps a rounding error from
    // costing a column.
    if (cells.columns <= 0 && cellSize_.width)
        cells.columns = static_cast<int>((room + spacing_.x + 0.01f) / std::max(*cellSize_.width + spacing_.x, 1.f));
    // The divisions below and in arrange() rely on at least one column.
    cells.columns = std::max(cells.columns, 1);
    cells.rows = (count + cells.columns - 1) / cells.columns;
    cells.size.x = cellSize_.width.value_or((room + spacing_.x) / static_cast<float>(cells.columns) - spacing_.x);
    cells.size.y = cellSize_.height.value_or(0);
    // The width has to be settled by now, as the tallest child at that width sets the height of
    // all cells.
    if (!cellSize_.height)
        for (Place* child : places())
            cells.size.y = std::max(cells.size.y, child->wishedHeight(cells.size.x).preferred);
    return cells;
}

void Grid::arrange(glm::vec2 size) {
    const Cells cells = cellsFor(size.x);
    const std::vector<Place*> children = places();
    glm::vec2 step = cells.size + spacing_;
    if (spreads_ && cells.columns > 1) {
        const auto gaps = static_cast<float>(cells.columns - 1);
        // Stretches the step until the last column ends at the right padding: cells of 100 in a
        // room of 400 with 3 columns step by 300 / 2 = 150. It doesn't get smaller than the normal
        // step.
        step.x = std::max(step.x, (size.x - padding_.sum().x - cells.size.x) / gaps);
    }
    // When there are fewer children than columns, only the taken columns count, so that the
    // alignment centres the children and not the empty cells.
    const int usedColumns = std::min(cells.columns, static_cast<int>(children.size()));
    const glm::vec2 used = step * glm::vec2(usedColumns, cells.rows) - spacing_;
    const glm::vec2 spare = leftOver(size - padding_.sum(), used) * pointOf(align_);
    const glm::vec2 topLeft{padding_.left + spare.x, padding_.bottom + spare.y + used.y};
    for (int i = 0; i < static_cast<int>(children.size()); ++i) {
        const float x = topLeft.x + step.x * static_cast<float>(i % cells.columns);
        const float y = topLeft.y - step.y * static_cast<float>(i / cells.columns) - cells.size.y;
        children[static_cast<std::size_t>(i)]->put({x, y, cells.size.x, cells.size.y}, size);
    }
}

Wish Grid::wishedWidth() {
    const int count = std::max(static_cast<int>(places().size()), 1);
    const int given = givenColumns();
    // Cells of a given width leave no room for columns without any.
    const auto columns = static_cast<float>(given <= 0 ? count : cellSize_.width ? std::min(given, count) : given);
    float cell = cellSize_.width.value_or(0);
    if (!cellSize_.width)
        for (Place* child : places()) cell = std::max(cell, child->wishedWidth().preferred);
    const float all = columns * (cell + spacing_.x) - spacing_.x + padding_.sum().x;
    // A given number of columns of a given width can't get narrower. Otherwise a single cell is
    // the least: 4 children of 100 with gaps of 10 and no number of columns prefer 430 but manage
    // with 100.
    return {given > 0 && cellSize_.width ? all : cell + padding_.sum().x, all};
}

Wish Grid::wishedHeight(float width) {
    const Cells cells = cellsFor(width);
    const float all = static_cast<float>(cells.rows) * (cells.size.y + spacing_.y) - spacing_.y + padding_.sum().y;
    return {all, all};
}

}  // namespace engine
