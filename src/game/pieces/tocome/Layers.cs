/*
 * Three commands on PlainEndCmd that pass it no pieces: Start skips its loop and calls Done,
 * leaving cells and views alone.
 */
#pragma warning disable CS9113 // Parameters are read once these are built.

namespace Brisklume;

[Unbuilt("a new layer under a piece")]
public sealed class AddAdditionCmd(AdditionModel addition, int amount, AdditionModel? replaced) : PlainEndCmd;

[Unbuilt("honey that splashes out of its jar")]
public sealed class SplashHoneyCmd(ElementModel jar) : PlainEndCmd;

[Unbuilt("jam that spreads")]
public sealed class SprawlJamCmd(CellModel cell, float delay) : PlainEndCmd;
