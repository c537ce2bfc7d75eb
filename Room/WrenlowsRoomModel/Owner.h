#pragma once

/// What the room tells of whom it belongs to. The addresses are stand-ins, and their cards say so.
namespace WrenlowsRoomModel::Owner {

inline constexpr char mailAddress[] = "wrenlow@example.org";
inline constexpr char blogHost[] = "example.org";
inline constexpr char blogAddress[] = "https://example.org";
inline constexpr char postAddress[] = "https://example.org/#the-talk";
inline constexpr char homeTown[] = "Selvo";
inline constexpr char monogram[] = "W";
inline constexpr char driveName[] = "Granary";
inline constexpr const char* machineNames[] = {"Alder", "Birch", "Cedar", "Elm", "Fir"};

}
