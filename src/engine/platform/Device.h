#pragma once
#include <string>
#include <vector>

// Facts about the device and the stand-ins for a phone's services. Any thread.
namespace Engine::Device {
int ScreenWidth();
int ScreenHeight();
// The window tells its size.
void SetScreenSize(int width, int height);
float Dpi();  // 160 when unknown
const std::string& Model();
const std::string& System();
const std::string& Processor();
int ProcessorCount();
int SystemMegabytes();
int GraphicsMegabytes();
// Two letters, lower case, with a region where it matters ("zh-tw").
const std::string& Language();
std::string ApplicationId();
const std::vector<std::string>& CommandLine();
int AndroidVersion();  // spare; 0 here

std::string Clipboard();
void SetClipboard(const std::string& text);
// http and https only.
bool OpenInBrowser(const std::string& address);
}  // namespace Engine::Device
