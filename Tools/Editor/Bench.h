#pragma once

#include <QtGlobal>

/// Does the same work in our editor and in Qt's, and prints "NAME OURS PEER RATIO" for each: milliseconds of processor
/// time, with the frame that follows.
void runBench(qsizetype lineCount);
