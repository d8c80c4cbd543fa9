/*
 * Hands the arguments to Commands.Run and returns its result as exit code.
 */
using Packer;

return Commands.Run(args);
