// The two colliders of destructible ground, which are updated tile by tile.
#include <algorithm>

#include "engine/physics/solver.h"

namespace quill {

namespace {

void AddShape(const Outline& piece, const Affine& transform, ShapeMaker& shapes) {
  shapes.AddPolygon(piece.data(), piece.size(), transform);
}
void AddShape(const SurfaceCollider::Chain& piece, const Affine& transform, ShapeMaker& shapes) {
  shapes.AddChain(piece, transform);
}

// Creates one piece. Returns its fixture, or null if the piece was too small.
template <class Piece>
b2Fixture* MakeFixture(const Piece& piece, const Affine& transform, ShapeMaker& shapes) {
  const std::size_t before = shapes.Count();
  AddShape(piece, transform, shapes);
  return shapes.Count() > before ? shapes.Last() : nullptr;
}

template <class Piece>
void BuildTiles(std::vector<GroundTile<Piece>>& tiles, const Affine& transform, ShapeMaker& shapes) {
  for (GroundTile<Piece>& tile : tiles) {
    tile.fixtures.clear();
    for (const Piece& piece : tile.pieces) tile.fixtures.push_back(MakeFixture(piece, transform, shapes));
  }
}

template <class Piece>
void ReplaceTile(Collider& collider, GroundTile<Piece>& tile, std::vector<Piece> pieces,
                 const Affine& transform) {
  std::vector<b2Fixture*> fixtures(pieces.size());
  std::vector<bool> kept(pieces.size());
  for (std::size_t i = 0; i < tile.pieces.size(); ++i) {
    const auto same = static_cast<std::size_t>(std::ranges::find(pieces, tile.pieces[i]) - pieces.begin());
    if (same < pieces.size() && !kept[same]) {
      kept[same] = true;
      fixtures[same] = tile.fixtures[i];
    } else if (tile.fixtures[i]) {
      Solver::DropFixture(collider, tile.fixtures[i]);
    }
  }
  ShapeMaker shapes = Solver::ShapeMakerFor(collider);
  for (std::size_t i = 0; i < pieces.size(); ++i)
    if (!kept[i]) fixtures[i] = MakeFixture(pieces[i], transform, shapes);
  tile = {std::move(pieces), std::move(fixtures)};
}

template <class Tiles>
auto& TileAt(Tiles& tiles, int index) {
  if (index >= static_cast<int>(tiles.size())) tiles.resize(static_cast<std::size_t>(index) + 1);
  return tiles[static_cast<std::size_t>(index)];
}

}  // namespace

COMPONENT(CoreCollider);
void CoreCollider::Describe(Type<CoreCollider>& type) { type.InheritFrom<Collider>(); }

void CoreCollider::SetTile(int index, std::vector<Outline> pieces) {
  GroundTile<Outline>& tile = TileAt(tiles, index);
  if (Solver::IsBuilt(*this))
    return ReplaceTile(*this, tile, std::move(pieces), Solver::TransformWhenBuilt(*this));
  tile.pieces = std::move(pieces);
  RebuildShape();
}

void CoreCollider::Build(const Affine& transform, ShapeMaker& shapes) const {
  BuildTiles(tiles, transform, shapes);
}

COMPONENT(SurfaceCollider);
SurfaceCollider::SurfaceCollider() { purpose = Purpose::SolidOnly; }
void SurfaceCollider::Describe(Type<SurfaceCollider>& type) { type.InheritFrom<Collider>(); }

void SurfaceCollider::SetTile(int index, std::vector<Chain> chains) {
  GroundTile<Chain>& tile = TileAt(tiles, index);
  if (Solver::IsBuilt(*this))
    return ReplaceTile(*this, tile, std::move(chains), Solver::TransformWhenBuilt(*this));
  tile.pieces = std::move(chains);
  RebuildShape();
}

void SurfaceCollider::Build(const Affine& transform, ShapeMaker& shapes) const {
  BuildTiles(tiles, transform, shapes);
}

}  // namespace quill
