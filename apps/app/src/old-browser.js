// Written for browsers that can't read the rest of the code, which would show the splash screen for ever.
addEventListener('error', function (event) {
  var splash = document.querySelector('#splashscreen.anim-idle:not(.failed)');
  if (!splash || !/SyntaxError/.test(event.message)) return;
  var message = document.createElement('p');
  message.textContent = 'Please update your browser';
  splash.classList.add('failed');
  splash.setAttribute('role', 'alert');
  splash.appendChild(message);
});
