// Asks a window of the X display to close, as the desktop does when its cross is clicked: close_window ID

#include <X11/Xlib.h>

#include <cstdio>
#include <cstdlib>

int main(int count, char** arguments) {
    Display* display = count == 2 ? XOpenDisplay(nullptr) : nullptr;
    if (!display) {
        std::fputs("usage, with a display: close_window ID\n", stderr);
        return 2;
    }
    XEvent request{};
    request.xclient.type = ClientMessage;
    request.xclient.window = std::strtoul(arguments[1], nullptr, 0);
    request.xclient.message_type = XInternAtom(display, "WM_PROTOCOLS", False);
    request.xclient.format = 32;
    request.xclient.data.l[0] = static_cast<long>(XInternAtom(display, "WM_DELETE_WINDOW", False));
    const bool isSent = XSendEvent(display, request.xclient.window, False, NoEventMask, &request) != 0;
    XCloseDisplay(display);
    return isSent ? 0 : 1;
}
