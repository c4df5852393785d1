/*
 * Tells the type of a group from its size and the counts of its ranks, picks the cards that decide
 * its value, and compares plays by these. Type returns the first type that fits, though some
 * groups fit several. So Compare has MainCards read the play as the type that it must beat. Where
 * that can't be done the result is empty, and its lowest value of -1 beats nothing.
 */
#include "games/cards/landlord/rules/hint_types.h"

namespace CardControl {

namespace {

// The size of the only group found; 0 when there is none or more than one.
int onlyOf(const Groups& groups) {
  return groups.size() == 1 ? groups[0].size() : 0;
}

CardsGroup withoutBombs(CardsGroup group) {
  for (const CardsGroup bomb : group.SeekBomb()) group.Delete(bomb);
  return group;
}

// A bomb among the wings counts as two pairs.
bool isPlaneWithPairs(CardsGroup group, int triples) {
  // In 3 3 3 4 4 4 5 5 5 5 the bomb makes the plane look like three triples, 9 cards and not 6.
  // Without it the plane has 6, and 2 - 2 * 1 = 0 pairs are needed.
  const int bombs = static_cast<int>(group.SeekBomb().size());
  if (onlyOf(group.SeekTripleStraight()) == 3 * triples && group.NoApartSeek(2) == triples) return true;
  const CardsGroup rest = withoutBombs(group);
  return bombs > 0 && onlyOf(rest.SeekTripleStraight()) == 3 * triples &&
         rest.NoApartSeek(2) == triples - 2 * bombs;
}

HintType typeWithWings(CardsGroup group) {
  const int plane = onlyOf(group.SeekTripleStraight()), bombs = static_cast<int>(group.SeekBomb().size());
  switch (group.size()) {
    case 6:
      return bombs == 1 ? kFourTwo : kIllegal;
    case 8:
      // Comes before the bombs, so 3 3 3 3 4 4 4 4 is a plane with singles. Two bombs that aren't
      // neighbours are left for the next line.
      if (plane) return kPlaneSingles;
      return (bombs == 1 && group.NoApartSeek(2) == 2) || bombs == 2 ? kFourPairs : kIllegal;
    case 10:
      return isPlaneWithPairs(group, 2) ? kPlanePairs : kIllegal;
    case 12:
      return plane == 9 ? kPlaneSingles : kIllegal;
    case 15:
      return isPlaneWithPairs(group, 3) ? kPlanePairs : kIllegal;
    case 16:
      // Four triples with four others, or five triples and one card: then the lowest triple and
      // that card are the wings.
      return plane == 12 || plane == 15 ? kPlaneSingles : kIllegal;
    case 20:
      if (plane == 15 || plane == 18) return kPlaneSingles;
      return isPlaneWithPairs(group, 4) ? kPlanePairs : kIllegal;
    default:
      return kIllegal;
  }
}

HintType typeOfFew(CardsGroup group) {
  switch (group.size()) {
    case 0:
      return kNothing;
    case 1:
      return kSingle;
    case 2:
      if (!group.SeekRocket().empty()) return kRocket;
      return group.NoApartSeek(2) == 1 ? kPair : kIllegal;
    case 3:
      return group.NoApartSeek(3) == 1 ? kTriple : kIllegal;
    case 4:
      if (group.NoApartSeek(4) == 1) return kBomb;
      return group.NoApartSeek(3) == 1 ? kTripleOne : kIllegal;
    default:
      return group.NoApartSeek(3) == 1 && group.NoApartSeek(2) == 1 ? kTriplePair : kIllegal;
  }
}

// The highest triples of the plane, as many as the wings allow.
CardsGroup planeOf(CardsGroup group, int triples) {
  Groups runs = group.SeekTripleStraight();
  if (onlyOf(runs) != 3 * triples) {  // one of its ranks may belong to a bomb
    const Groups apart = withoutBombs(group).SeekTripleStraight();
    if (onlyOf(apart) == 3 * triples) runs = apart;
  }
  if (runs.empty()) return {};
  // With 16 cards and five triples in a row, `triples` is 4, so the lowest rank is dropped and
  // counts as wings.
  CardsGroup plane = runs[0];
  while (plane.size() > 3 * triples) plane.DeleteValueAllCards(plane.lowest());
  return plane;
}

}  // namespace

HintType Type(CardsGroup group) {
  const int size = group.size();
  // A run must use up the whole group, so the sizes are compared. This also keeps a plane of four
  // triples from being taken for three with wings.
  if (size > 4 && onlyOf(group.SeekSingleStraight()) == size) return kStraight;
  if (size < 6) return typeOfFew(group);
  if (onlyOf(group.SeekPairStraight()) == size) return kPairStraight;
  if (onlyOf(group.SeekTripleStraight()) == size) return kPlane;
  return typeWithWings(group);
}

CardsGroup MainCards(CardsGroup group) {
  const int size = group.size();
  switch (Type(group)) {
    case kIllegal:
    case kNothing:
      return {};
    case kTripleOne:
    case kTriplePair:
      return group.SeekTriple()[0];
    case kPlaneSingles:
      return planeOf(group, size / 4);
    case kPlanePairs:
      return planeOf(group, size / 5);
    case kFourTwo:
    case kFourPairs:
      // Of two bombs the higher one counts, and the lower one is the two pairs.
      return group.SeekBomb().back();
    default:
      return group;
  }
}

CardsGroup MainCards(CardsGroup group, HintType type) {
  const HintType own = Type(group);
  if (own == type) return MainCards(group);
  const Groups bombs = group.SeekBomb();
  // These are groups that Type names otherwise. Here 3 3 3 3 4 4 4 4 is read as a four with pairs,
  // and its main part is the 4s.
  if (type == kFourPairs && own == kPlaneSingles && bombs.size() == 2) return bombs.back();
  // Four triples in a row can also answer three with singles: the lowest triple becomes the wings.
  if (type == kPlaneSingles && own == kPlane && group.size() == 12) {
    group.DeleteValueAllCards(group.lowest());
    return group;
  }
  // Four triples whose wings include bombs next to them, such as 3 to 6 with 7 7 7 7 and two
  // pairs. The bombs must go before the plane is sought, or the 7s would count as part of it.
  if (type == kPlanePairs && own == kPlaneSingles && group.size() == 20 && isPlaneWithPairs(group, 4))
    return planeOf(withoutBombs(group), 4);
  return {};
}

bool Compare(CardsGroup last, CardsGroup play) {
  const HintType lastType = Type(last), type = Type(play);
  if (type <= kNothing || lastType < kNothing) return false;
  if (lastType == kNothing) return true;
  if (lastType == kRocket || type == kRocket) return lastType != kRocket;
  // Before the sizes are compared, since a bomb beats plays of any length.
  if (lastType == kBomb || type == kBomb)
    return type == kBomb && (lastType != kBomb || play.lowest() > last.lowest());
  if (last.size() != play.size()) return false;
  // The last play is read by its own type, the new one by that same type. A five-card straight
  // against a triple with a pair gives an empty main part and loses.
  return MainCards(play, lastType).lowest() > MainCards(last).lowest();
}

}  // namespace CardControl
