using Brisklume.Desktop;
using Stage;

using var log = new LogFile();
using var window = new MainWindow();
window.Run();
return 0;
