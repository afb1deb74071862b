#!/bin/sh
# Makes the icons of characters, styles and costumes from pictures of the game itself; needs ffmpeg. Run it in
# the checkout after
#     GALLERY=icon-pictures ctest --test-dir build/test -R gallery
set -e
for icon in build/gallery/icons/*.png; do
    ffmpeg -y -loglevel error -i "$icon" -vf "scale=192:192:flags=area" -pred mixed content/icons/"$(basename "$icon")"
done
